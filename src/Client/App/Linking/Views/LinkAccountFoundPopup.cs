using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Dtos.Profile;

namespace Game.UI.Views;

public sealed class LinkAccountFoundData : UIData
{
    public ProfileDto? Profile;
    public int Gold, Crystal;
    public Action? OnRecoveryClick;
}

/// <summary>Shows the game that an outside account leads to, and asks whether to play on with it.</summary>
public sealed class LinkAccountFoundPopup : UIView<LinkAccountFoundData>
{
    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly UserModel user = null!;

    LinkAccountItem accountItem = null!;

    public string Question =>
        string.Format(ScriptLocalization.LinkFound_Text, SocialController.GetGameName(user.Name.Current, user.AccountLevel.Current));

    public void OnRecoveryClick()
    {
        Data?.OnRecoveryClick?.Invoke();
        CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        var popup = root.AddPopup(() => ScriptLocalization.LinkFound_Title, emblem: "link/cloud");
        accountItem = popup.Body.AddPart<LinkAccountItem>();
        popup.Body.AddPaper(() => Question).Literal = true;
        var buttons = popup.Body.AddButtonRow();
        buttons.AddButton(EButtonColor.Red, () => ScriptLocalization.Cancel, CloseSelf);
        buttons.AddButton(EButtonColor.Green, () => ScriptLocalization.LinkAccount_Restore, OnRecoveryClick);
    }

    protected override void OnOpen()
    {
        if (Data is { Profile: { } profile })
            accountItem.Init(profile.Name, profile.Level, Data.Gold, Data.Crystal, avatars.FaceOf(profile));
    }
}
