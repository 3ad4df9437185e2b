using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Settings.Game;

namespace ContentBuilder.Checks;

/// <summary>Refuses what can be read, but what a battle or the server would silently turn into something else.</summary>
abstract class ContentChecks(ContentBuild content)
{
    protected ContentBuild Content => content;
    protected KalvoDescriptions Battle => content.Battle.Battle;
    protected GameSettings Settings => content.Settings.Document;

    public abstract void Run();

    /// <param name="message">"what is wrong; what to do"</param>
    protected void Refuse(Place place, string message) => content.Problems.Add(place, message);

    /// <summary>Names the line where the record begins.</summary>
    protected void Refuse(object record, string message) => Refuse(content.Places.Of(record), message);

    /// <summary>Names the line where the member was written, or that of the record when it was left out.</summary>
    protected void Refuse(object record, string member, string message) => Refuse(content.Places.Of(record, member), message);

    /// <summary>For what is missing altogether: names the file where it belongs.</summary>
    protected static Place FileOf(string name) => new($"content/{name}", 1);
}
