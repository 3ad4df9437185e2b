using System.Text;
using Shared.Json;
using Shared.Protocol;

namespace Server.Http;

/// <summary>What goes back to the client.</summary>
sealed record Answer(int Status, byte[] Body, string ContentType = Answer.JsonType)
{
    public const string JsonType = "application/json";

    public static Answer Empty(int status) => new(status, []);

    public static Answer Json(string text, int status = 200) => new(status, Encoding.UTF8.GetBytes(text));

    public static Answer Text(string text) => new(200, Encoding.UTF8.GetBytes(text), "text/plain");

    public static Answer Refused(ErrorCode code) => Json(ProtocolJson.Write(new ErrorResponse { Code = code }), 400);
}
