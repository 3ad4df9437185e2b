using Game.Assets.Scripts.Extensions;
using Game.UI;
using Game.Utils.ExtensionMethods;
using Platform;
using Settings.Game;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>The fields of a clan, for founding one and for changing it. It writes into the draft that it is given.</summary>
public sealed class ClanForm : APropertyBindableBehaviour, IValueView<ClanDraft>
{
    const int MaxPowerIndex = 40;

    static readonly ClanAccessType[] accessTypes = Enum.GetValues<ClanAccessType>();

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly GameSettings settings = null!;

    ClanDraft draft = null!;
    TextField nameField = null!, descriptionField = null!;
    FunctionalSwitcherComponent accessSwitch = null!, powerSwitch = null!;

    public void Show(ClanDraft value)
    {
        // Setting up the switches moves them, and that writes into the draft: its own values are put back.
        var (access, power) = (value.AccessType, value.PowerIndex);
        draft = value;
        accessSwitch.Init(0, accessTypes.Length - 1, index => accessTypes[index].ToLocalizedString());
        powerSwitch.Init(0, Math.Max(MaxPowerIndex, power), index => (index * ClanDraft.PowerStep).ToCommaString());
        draft.AccessType = access;
        draft.PowerIndex = power;

        nameField.Limit = settings.Constants.ClanNameLengthMax;
        descriptionField.Limit = settings.Constants.ClanDescriptionLengthMax;
        MakeBindReadyAndRebindAll();
    }

    public void OnClickEditFlagClan() => uiConfig.ConstructorFlagWindow.Open(new ConstructorFlagWindowData(draft.Badge, badge =>
    {
        draft.Badge = badge;
        RebindAll();
    }));

    public void OnOpenClanRegionsClick() => uiConfig.RegionChangePopUp.Open(new RegionChangeData(draft.Country, country =>
    {
        draft.Country = country;
        RebindAll();
    }, useAnyCountry: false));

    protected override void Build(UiRect root)
    {
        var column = root.AddScrollColumn(spacing: 14);
        var stage = column.AddPart("Flag editor").PreferredSize(height: 300);
        stage.AddRays(ClanPieces.Accent.Light()).Anchor(Alignment.Centre, 0, 0, 420, 420);
        stage.AddClanFlag(() => draft.Badge).Anchor(Alignment.Centre, 0, 0, 270, 270).OnTap(OnClickEditFlagClan);
        stage.AddIconButton(EButtonColor.Blue, "glyph/pencil", OnClickEditFlagClan).Named("Edit flag").Anchor(Alignment.Centre, 210, 80, 108, 108);

        nameField = column.AddTextField(() => ScriptLocalization.Clan_Name).Named("Name").PreferredSize(height: 100);
        nameField.BindTwoWay(() => draft.Name, text => draft.Name = text ?? "");
        descriptionField = column.AddTextField(() => ScriptLocalization.Clan_Description, manyLines: true).Named("Description").PreferredSize(height: 170);
        descriptionField.BindTwoWay(() => draft.Description, text => draft.Description = text ?? "");

        accessSwitch = AddSwitcher(column.AddFormRow(() => ScriptLocalization.Clan_Access), "Access");
        accessSwitch.IsLoop = true;
        accessSwitch.BindTwoWay(new SwitcherBinder(), () => (int)draft.AccessType, index => draft.AccessType = accessTypes[index]);
        powerSwitch = AddSwitcher(column.AddFormRow(() => ScriptLocalization.Clan_RequiredPower), "Power");
        powerSwitch.BindTwoWay(new SwitcherBinder(), () => draft.PowerIndex, index => draft.PowerIndex = index);
        column.AddFormRow(() => ScriptLocalization.Clan_Country).AddCountryButton(() => draft.Country, OnOpenClanRegionsClick);
    }

    static FunctionalSwitcherComponent AddSwitcher(UiRect row, string name) =>
        row.AddPart<FunctionalSwitcherComponent>().Named(name).PreferredSize(0, 96, share: 1);
}
