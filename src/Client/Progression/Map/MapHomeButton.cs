using Game.UI.Views;
using Platform;

namespace Game.UI.Map;

/// <summary>Appears when the last open mission is out of sight, and brings the map back to it.</summary>
public sealed class MapHomeButton : APropertyBindableBehaviour, IHudComponent, IUpdate
{
    const float FadeSeconds = 0.5f;

    [Inject] readonly LobbyMapController map = null!;

    CanvasGroup group = null!;
    Button button = null!;

    public void Initialize(Lifetime lifetime) => MakeBindReadyAndRebindAll();

    public void UpdateView() { }

    public void Update()
    {
        if (!ReadyForBind)
            return;

        group.Alpha = Math.Clamp(group.Alpha + (map.IsLastMissionVisible ? -1 : 1) * Clock.RealFrameTime / FadeSeconds, 0, 1);
        button.Object.Active = group.Alpha > 0;
    }

    protected override void Build(UiRect root)
    {
        group = root.Object.Add(new CanvasGroup { Alpha = 0 });
        button = root.AddIconButton(EButtonColor.Blue, "map/home", OnHomeButtonClick, AudioId.World_choose).Fill();
    }

    void OnHomeButtonClick()
    {
        if (!map.IsLastMissionVisible)
            map.ScrollToLastOpenMission(1f);
    }
}
