using Game.Descriptions;
using Game.UI;
using Game.UI.Map;
using Game.UI.Views;
using Game.Utils.ExtensionMethods;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Settings.Game;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>A member who may come along: with the button that starts the mission, or the time for which it still rests.</summary>
public sealed class BuddyClanMemberItem : AMemberRow
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ClanBuddyController buddies = null!;
    [Inject] readonly MissionLauncher launcher = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UserModel user = null!;

    BuddyInfo buddy = null!;
    ChapterMission mission;

    public override string MemberName => buddy.Name;
    public override int Level => buddy.Level;
    public override int Power => buddy.Power;
    public override ClanMemberType MemberType => buddy.MemberType;
    public bool IsAvailable => buddy.IsAvailable;
    public bool PowerDeltaLimitIsNormal => clans.IsWithinAssistRange(Power);
    public int EnergyCost => settings.Constants.EnergyForBattleWithSnapshot;
    public string ExpirationTimeText => buddy.ExpireTimeLeft.ToString(@"hh\:mm\:ss");

    protected override ProfileDto? Profile => clans.GetClanMember(buddy.Id)?.Profile;

    public void Init(BuddyInfo shown, ChapterId chapter, MissionId missionId, int number)
    {
        buddy = shown;
        mission = new(chapter, ChapterType.Default, missionId);
        Index = number;
        MakeBindReadyAndRebindAll();
    }

    public void PlayWithFriend()
    {
        if (!PowerDeltaLimitIsNormal)
        {
            var text = string.Format(ScriptLocalization.ClanmateSelectError, settings.Constants.ClanMemberBattleAssistPowerThreshold);
            uiConfig.InfoPopup.Open(
                new InfoPopupData { Title = ScriptLocalization.warning, Content = text, OkText = ScriptLocalization.close, DisabelCloseBtn = true });
            return;
        }

        // The start will show where energy is sold, which this window would cover.
        if (user.Energy.Current < EnergyCost)
            launcher.CloseWindows();

        // The row may show another member by the time the battle is ready.
        var id = buddy.Id;
        launcher.Start(buddy, mission, () =>
        {
            clans.UpdateAssistState();
            buddies.TriggerUsedAssist(id);
        });
    }

    protected override void BuildEnd(UiRect row)
    {
        row.AddStat(ClanPieces.PowerIcon, () => Power.ToCommaString(), 164);
        this.EverySecond();
        var end = row.AddPart("End").PreferredSize(184, 104);
        var play = end.AddPriceButton(() => launcher.BuddyPrice, PlayWithFriend, sound: AudioId.Button_play).Named("Take along").Fill();
        play.ShowIf(() => IsAvailable).MuteIf(() => !PowerDeltaLimitIsNormal);

        var rest = end.AddColumn(0, Alignment.Centre).Fill().ShowIf(() => !IsAvailable);
        rest.AddText(() => ScriptLocalization.Companion_Rests, Theme.Small).PreferredSize(height: 34);
        rest.AddText(() => ExpirationTimeText, Theme.Number).EverySecond().PreferredSize(height: 48);
    }
}
