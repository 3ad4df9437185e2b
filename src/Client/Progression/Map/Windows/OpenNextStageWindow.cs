using System.Numerics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Map;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Views;

public sealed class OpenNextStageWindowData(ChapterId locationToOpen) : UIData
{
    public ChapterId LocationToOpen => locationToOpen;
}

/// <summary>A new chapter: its name and the abilities that it adds, over the map on which its clouds part.</summary>
public sealed class OpenNextStageWindow : UIView<OpenNextStageWindowData>, IShownOverMap
{
    const float AbilitiesDelay = 4.5f, AbilityPause = 0.5f, CellSize = 140;

    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly LobbyMapController map = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    UiRect grid = null!;

    public string NameLocation => Locations.NameOf(Data!.LocationToOpen);
    public string DefinitionLocation => Locations.DescriptionOf(Data!.LocationToOpen);
    public bool ShowsAbilities { get; private set => Change(ref field, value); }

    public override void OnBackPress() { }

    protected override void Build(UiRect root)
    {
        root.AddCloseSignals(WindowType.FullScreen);
        root.Object.Add<Blank>();
        root.AddText(() => ScriptLocalization.NewLocation_Title, Theme.Heading).AlongTop(90, 70);
        root.AddBanner("gold", "").Bind(() => NameLocation).Rect.Parent!.Anchor(Alignment.Top, 0, 170, 900, 150);

        var panel = root.AddWindow("").Anchor(Alignment.Bottom, 0, -40, 1008, 0).Rect;
        panel.Object.Add(new VerticalGroup { Padding = new Margins(44, 40, 44, 44), Spacing = 20 });
        panel.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        panel.AddText(() => DefinitionLocation, Theme.Note with { Size = 38 }, wraps: true);
        panel.AddHeading(() => ScriptLocalization.NewLocation_Abilities).ShowIf(() => ShowsAbilities);
        grid = panel.AddGrid(5, CellSize, CellSize, 12, centresLastRow: true).ShowIf(() => ShowsAbilities);
        panel.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Continue, CloseSelf);
        WindowMotion.Add(root.Object, null);
    }

    protected override void OnOpen()
    {
        map.AnimateOpenNewLocation();
        StartRoutine(ShowAbilities());
        Fade(uiConfig.MainMenuHud.View, 1, 0, 0.1f);
        UiSound.Play(AudioId.Chapter_up);
    }

    protected override void OnClose()
    {
        map.FinishOpenNewLocation();
        Fade(uiConfig.MainMenuHud.View, 0, 1, 1);
        Fade(uiConfig.MainMenu.View, 0, 1, 1);
    }

    IEnumerator<Wait> ShowAbilities()
    {
        yield return Wait.Seconds(AbilitiesDelay);
        var chapter = Data!.LocationToOpen;
        List<PlayerPassiveAbility> added =
            [.. abilities.GetFullListPassiveAbilityForChapter(chapter).Except(abilities.GetFullListPassiveAbilityForChapter(chapter - 1))];
        ShowsAbilities = added.Count > 0;

        // All cells are added at once: a later one would move the others away from under their bubbles.
        foreach (var cell in added.ConvertAll(AddCell))
        {
            cell.PopUp();
            UiSound.Play(AudioId.RewardItem);
            yield return Wait.Seconds(AbilityPause);
        }
    }

    PassiveAbilityItem AddCell(PlayerPassiveAbility ability)
    {
        var cell = grid.AddPart<PassiveAbilityItem>();
        InjectParts(cell.Object);
        cell.Init(Lifetime, ability);
        cell.Transform.LocalScale = Vector3.Zero;
        return cell;
    }

    static void Fade(UIView? view, float from, float to, float seconds)
    {
        if (view?.Object.Get<CanvasGroup>() is not { } group)
            return;

        Motions.KillAll(group);
        Motions.Value(group.Alpha = from, to, seconds, alpha => group.Alpha = alpha, group).On(MotionClock.Real);
    }
}
