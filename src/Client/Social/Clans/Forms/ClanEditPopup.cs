using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Dtos;

namespace Game.Social;

public sealed class ClanEditData(ClanDto clan) : UIData
{
    /// <summary>A copy: the clan itself stays as it is until the server has saved the changes.</summary>
    public ClanDraft Draft { get; } = ClanDraft.Of(clan);
}

/// <summary>Changes the player's clan. The screens below follow by the clan controller's signal.</summary>
public sealed class ClanEditPopup : UIView<ClanEditData>, IUIFullScreen
{
    [Inject] readonly UserClanController clans = null!;

    public ClanDraft Draft => Data!.Draft;

    public void OnSaveClick()
    {
        ActivateSpinner();
        clans.UpdateClan(Draft).Subscribe(answer =>
        {
            if (ContentLifetime.IsTerminated)
                return;

            if (answer.IsSuccess)
                CloseSelf();
            else
                ResetSpinner();
        });
    }

    protected override void Build(UiRect root)
    {
        var frame = root.AddWindowFrame(() => ScriptLocalization.Clan_Mine, ClanPieces.Accent, "menu/clan");
        frame.Body.AddPart<ClanForm>().Fill(left: 20).Bind(() => Draft);
        frame.Footer.AddButton(EButtonColor.Green, () => ScriptLocalization.Button_Save, OnSaveClick).EnableIf(() => !SpinnerActive);
    }
}
