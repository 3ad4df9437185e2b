using Game.Net;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game;
using Shared.Protocol.Lobby;

namespace Game.UI.Views;

public sealed class ChangeNameData : UIData
{
    public required string Name;

    /// <summary>Gets the new name, once the server has taken it.</summary>
    public Action<string>? OnClose;
}

/// <summary>Renames the player. The first time is free; what it really costs is settled by the server.</summary>
public sealed class ChangeNamePopup : UIView<ChangeNameData>
{
    const int ShortestName = 3;

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly UIErrorMessageController errors = null!;

    TextField input = null!;

    public bool IsFirstChange { get; set => Change(ref field, value); }
    public Price Price => IsFirstChange ? Price.Free : Price.Crystals(settings.Constants.PlayerRenameCrystalCost, user.Crystal.Current);

    /// <summary>Line ends go from both ends and become blanks within.</summary>
    public static string Clean(string name) => name.Trim('\n').Trim('\r').Replace('\n', ' ').Replace('\r', ' ').Replace("\0", "");

    /// <summary>The server drops blanks at the ends, so a name that differs only by those would be paid for nothing.</summary>
    public void OnConfirm()
    {
        if (!rpc.Connected)
            errors.ShowNotificationNoNetwork();
        else if (SpinnerActive)
            return;
        else if (Price.CanPay)
            ChangeName(input.Text.Trim(' '));
        else
            uiConfig.GoToBank(TypeBankTab.Crystal);
    }

    public void ChangeName(string name)
    {
        if (name.Length == 0)
            Refuse(ScriptLocalization.name_error);
        else if (name.Length < ShortestName)
            Refuse(ScriptLocalization.player_name_help);
        else if (name == Data!.Name)
            Refuse(ScriptLocalization.ChangeName_Same);
        else
            Send(Clean(name));
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.ChangeName_Title, emblem: "profile/quill").Body;
        input = body.AddField(ScriptLocalization.ChangeName_Hint).Named("Name").PreferredSize(height: 124).AgreesOnEnter(OnConfirm);
        input.Label.Style = input.Label.Style with { Size = 52 };
        body.AddText(() => IsFirstChange ? ScriptLocalization.ChangeName_Free : ScriptLocalization.player_name_help, Theme.Note);
        body.AddButtonRow(PriceButtons.TallHeight).Named("Confirm").AddPriceButton(() => Price, OnConfirm, () => ScriptLocalization.ChangeName_Button)
            .EnableIf(() => !SpinnerActive);
    }

    protected override void OnOpen()
    {
        input.Limit = settings.Constants.PlayerNameLengthMax;
        input.Text = Data!.Name;
        user.Crystal.SubscribeOnChange(Lifetime, _ => RaisePropertyChanged(nameof(Price)));
        ActivateSpinner();
        rpc.Rpc.Request(new ProfileRequest()).Subscribe(result =>
        {
            if (!HasContent)
                return;

            // If the server doesn't answer, the last known profile decides: a free name must not lead to the bank.
            IsFirstChange = (result.Result?.Character ?? profile.Character)?.FreeRenameAvailable == true;
            ResetSpinner();
            RebindAll();
        });
    }

    void Send(string name)
    {
        ActivateSpinner();
        profile.ChangeUserName(name).Subscribe(result =>
        {
            if (result.IsSuccess)
                Data!.OnClose?.Invoke(name);
            if (!HasContent)
                return;

            ResetSpinner();
            if (result.IsSuccess)
                CloseSelf();
            else
                input.Focused = true;
        });
    }

    void Refuse(string reason)
    {
        errors.ShowError(reason);
        input.Focused = true;
    }
}
