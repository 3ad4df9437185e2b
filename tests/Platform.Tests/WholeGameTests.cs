using System.Text;

namespace Platform.Tests;

/// <summary>A game in small, played through the host: scenes, a template, typing, a web call, a dialog and what is kept.</summary>
public sealed class WholeGameTests : Trial
{
    sealed class NameWindow(TextField field, Label status) : Component
    {
        public void Submit() => StartRoutine(Sending());

        IEnumerator<Wait> Sending()
        {
            var call = new WebCall("POST", "https://game.invalid/name") { Body = Encoding.UTF8.GetBytes(field.Text) };
            call.Send();
            yield return Wait.For(call);
            if (call.Error != null)
            {
                Dialogs.Show("No network", call.Error, null, ("Again", Submit));
                yield break;
            }

            status.Text = Encoding.UTF8.GetString(call.Data);
            Preferences.Plain.Set("name", field.Text);
            Preferences.Plain.Save();
            Motions.Scale(Transform, 0, 0.25f).Delay(1).Completed(() => Scene.Destroy(Object));
        }
    }

    static SceneObject BuildWindow(Assets assets)
    {
        var window = UiRect.New("Name").Anchor(Alignment.Centre, 0, 0, 800, 600);
        var column = window.AddWindow("Who are you?").Fill().Rect.AddColumn(20).Fill(60, 120, 60, 60);
        var view = window.Object.Add(
            new NameWindow(column.AddField("Name").PreferredSize(height: 90), column.AddText("", Theme.Note).PreferredSize(height: 50)));
        column.AddButton("green", "Go").PreferredSize(height: 110).Clicked.Wire(view.Submit);
        return window.Object;
    }

    [Fact]
    public void A_name_is_entered_and_sent_over_a_bad_line()
    {
        var calls = 0;
        Restart(Options with { Web = call => ++calls == 1 ? null : new WebAnswer(200, [.. "Hello, "u8, .. call.Body!]) });
        Templates.Register("Windows/Name", BuildWindow);
        Scene.Register("Splash", () => new SceneObject("Logo").Add(new Timeline { Duration = 2, PlayOnWake = true }).Stopped += () => Scene.Load("Game"));
        Scene.Register("Game", () =>
        {
            var canvas = UiRect.New("Canvas").Object.Add<Canvas>();
            var loading = Resources.BuiltIn.LoadLater<NameWindow>("Windows/Name");
            loading.Finished += () => Scene.Create(loading.Result!, canvas.Transform);
        });
        new SceneObject("Music").Survive();
        Scene.Load("Splash");
        Frames(125);
        Assert.Equal(["Music", "Canvas"], Scene.Roots.Select(root => root.Name));

        var window = Scene.Find("Name (copy)")!;
        Host.Tap(window.Get<TextField>(Find.Children)!);
        Host.Type("Fern");
        Host.Tap(window.Get<Button>(Find.Children)!);
        Frames(2);
        Host.Answer("Again");
        Frames(3);
        Assert.Contains(Interface.Drawn, drawn => drawn.Component is Label { Text: "Hello, Fern" });

        Frames(80);
        Assert.Null(window.Live());
        Restart();
        Assert.Equal("Fern", Preferences.Plain.GetText("name"));
    }
}
