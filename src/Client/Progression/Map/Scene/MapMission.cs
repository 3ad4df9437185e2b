using System.Numerics;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

public enum MissionKind { Mission = 0, Dungeon = 1 }

/// <summary>The stone of a mission, or the door of a dungeon. A tap selects it and opens its popup.</summary>
public class MapMission : APropertyBindableBehaviour, IMapClickHandler
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    Image stone = null!;
    Label digit = null!;
    UiRect? fire;
    MapSwords? swords;
    MissionProgressState? progress;

    public MissionId MissionId { get; init; }
    public MissionKind MissionKind { get; init; }
    public bool IsBoss { get; init; }

    public bool IsSelected => swords != null;

    /// <summary>A dungeon that is open and was never entered burns.</summary>
    public bool IsBurning => fire is { Object.Active: true };

    public void Init(MissionProgressState state)
    {
        progress = state;
        Show(state.State);
        fire?.Object.Active = state.State == MissionState.Opened && campaign.HaveProgress(state.ChapterId, MissionId);
        CheckSelection();
    }

    public virtual void CheckSelection() => SetSelected(progress != null && campaign.CampaignProgress.MissionIsSelected(progress.ChapterId, MissionId));

    public virtual void OnClick()
    {
        if (progress is not { State: not MissionState.Locked })
            return;

        campaign.SetSelectedMission(progress.ChapterId, MissionId);
        UiSound.Play(AudioId.ClickMap);
        uiConfig.MissionRewardsPopup.Open(new MissionRewardsPopupData { chapterId = progress.ChapterId, missionId = MissionId });
    }

    public void AnimateMissionPoint()
    {
        Motions.KillAll(stone.Rect, complete: true);
        Motions.Punch(stone.Rect, new Vector3(0.5f), 0.3f, vibrato: 1).On(MotionClock.Real);
    }

    protected override void Build(UiRect root)
    {
        var isDungeon = MissionKind == MissionKind.Dungeon;
        var width = isDungeon ? 140 : IsBoss ? 132 : 98;
        root.Object.Name = $"Stone {(int)MissionId}";
        root.SizeDelta = new(width + 24);
        if (isDungeon)
            fire = AddFire(root);

        stone = root.AddPicture("map/node/gray").Anchor(Alignment.Centre, 0, 0, width, width * (isDungeon ? 0.86f : 0.8f));
        if (IsBoss)
            stone.Rect.AddPicture("mark/skull").Anchor(Alignment.TopRight, 14, -22, 62, 62);
        digit = stone.Rect.AddText("", IsBoss ? Theme.Heading : Theme.Number).Fill(bottom: width * 0.1f);
    }

    protected void Show(MissionState state)
    {
        Object.Active = true;
        digit.Text = state == MissionState.Locked || MissionKind == MissionKind.Dungeon ? "" : $"{(int)MissionId}";
        stone.Sprite = MissionSpritesPreset.GetMissionSprite((MissionKind, state) switch
        {
            (MissionKind.Mission, MissionState.Opened) => MissionSpriteKind.MissionOpened,
            (MissionKind.Mission, MissionState.Active) => MissionSpriteKind.MissionActive,
            (MissionKind.Dungeon, MissionState.Opened) => MissionSpriteKind.DungeonOpened,
            (MissionKind.Dungeon, MissionState.Locked) => MissionSpriteKind.DungeonLocked,
            _ => MissionSpriteKind.MissionLocked,
        });
    }

    protected void SetSelected(bool isSelected)
    {
        if (isSelected == IsSelected)
            return;

        swords?.DestroySwords();
        swords = isSelected ? MapSwords.Add((UiRect)Transform, besideIt: MissionKind == MissionKind.Dungeon) : null;
        if (!isSelected)
            return;

        // The marker stands before the other stones.
        Transform.MoveLast();
        AnimateMissionPoint();
    }

    static UiRect AddFire(UiRect root)
    {
        var fire = root.AddPart("Fire").Anchor(Alignment.Centre, 0, -30, 10, 10);
        fire.AddPicture("map/halo").Anchor(Alignment.Centre, 0, 0, 340, 340);
        foreach (var (x, y, size, seconds) in ((float, float, float, float)[])[(-44, -10, 76, 0.7f), (46, -14, 80, 0.9f), (0, -42, 104, 0.8f)])
            fire.AddPicture("effect/flame").Anchor(Alignment.Centre, x, y, size, size).Rect.Floats(2, 7, seconds);
        fire.Object.Active = false;
        return fire;
    }
}

/// <summary>A stone of the tutorial's island. It follows the tutorial, and opens nothing.</summary>
public sealed class TutorialMapMission : MapMission
{
    MissionId? activeMission;

    public void Init(MissionId active)
    {
        activeMission = active;
        Show(MissionId < active ? MissionState.Opened : MissionId == active ? MissionState.Active : MissionState.Locked);
        CheckSelection();
    }

    public override void CheckSelection() => SetSelected(MissionId == activeMission);

    public override void OnClick() => UiSound.Play(AudioId.ClickMap);
}
