using Game.Analytics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Views;

public sealed class ComicsPopupData : UIData
{
    public ChapterId Chapter;

    /// <summary>Runs however the window closes.</summary>
    public Action? OnClose;
}

/// <summary>Plays the comic of a chapter, between two glimpses of the loading screen, while the music rests.</summary>
public sealed class ComicsPopup : UIView<ComicsPopupData>
{
    enum Status { Started = 0, Completed = 1, Skipped = 2 }

    const float CurtainSeconds = 0.5f;

    [Inject] readonly Game game = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly ComicsPrefabPreset comics = null!;

    UiRect stage = null!;
    Lifetime.Definition? hold;
    bool isFinishing;

    public bool IsPlaying { get; private set => Change(ref field, value); }

    /// <summary>True also when the comic turned out to be missing.</summary>
    public static bool WasOpened(ChapterId chapter) => Preferences.Plain.Has(KeyOf(chapter));

    public override void OnBackPress()
    {
        if (IsPlaying)
            Finish(Status.Skipped);
    }

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.FullScreen;
        root.Object.Add<Blank>();
        stage = root.AddPart("Comic").Fill();
        root.AddButton(EButtonColor.Gray, () => ScriptLocalization.Button_Skip, OnBackPress, style: Theme.Number)
            .Anchor(Alignment.BottomRight, -36, -36, 300, 104).ShowIf(() => IsPlaying);
    }

    protected override void OnOpen()
    {
        game.StartCoroutine(Show(), ContentLifetime);
        Preferences.Plain.Set(KeyOf(Data!.Chapter), 1);
        Preferences.Plain.Save();
    }

    protected override void OnClose()
    {
        hold?.Terminate();
        if (IsPlaying)
            audio.ContinuePlayBackgrounMusic();
        Data!.OnClose?.Invoke();
    }

    static string KeyOf(ChapterId chapter) => $"Comics{(int)chapter}";

    IEnumerator<Wait> Show()
    {
        Hold();
        yield return Wait.RealSeconds(CurtainSeconds);
        Log.Write(LogType.Log, "ComicsPopup.LoadComics: try to play");
        comics.GetPrefab(Data!.Chapter, Lifetime, Play);
    }

    void Play(SceneObject? template)
    {
        if (!HasContent)
            return;

        if (template == null || Scene.Create(template, stage).Get<Timeline>(Find.Children) is not { } timeline)
        {
            Log.Write(LogType.Error, template == null
                ? $"ComicsPopup.LoadComics cant open comics for {Data!.Chapter}"
                : $"ComicsPopup.LoadComics cannot find PlayableDirector for comics in {Data!.Chapter}");
            Finish(null);
            return;
        }

        Report(Status.Started);
        IsPlaying = true;
        audio.StopPlayBackgrounMusic();
        hold!.Terminate();
        timeline.Stopped += () => Finish(Status.Completed);
    }

    void Finish(Status? status)
    {
        if (isFinishing || !HasContent)
            return;

        isFinishing = true;
        if (status != null)
            Report(status.Value);
        game.StartCoroutine(Leave(), ContentLifetime);
    }

    IEnumerator<Wait> Leave()
    {
        Hold();
        yield return Wait.RealSeconds(CurtainSeconds);
        CloseSelf();
    }

    void Hold()
    {
        hold?.Terminate();
        hold = Lifetime.DefineNested();
        preloader.Open(hold.Lifetime);
    }

    void Report(Status status) => analytics.LogEventOnly(
        "Comix", new() { ["Status"] = (int)status, ["WorldId"] = (int)campaign.MaxChapterId, ["AccountLevel"] = user.AccountLevel.Current },
        typeof(PellucorAnalytics));
}
