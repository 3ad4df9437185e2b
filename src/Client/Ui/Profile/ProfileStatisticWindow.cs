using Game.Analytics;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Dtos;
using Shared.Types.Dtos.Profile;

namespace Game.UI.Views;

/// <param name="onComplete">Runs when the overlay closes.</param>
public sealed class ProfileStatisticWindowData(ClanMemberDto member, ClanDto? clan, Action? onComplete) : UIData
{
    public ClanMemberDto Member => member;
    public ClanDto? Clan => clan;
    public Action? OnComplete => onComplete;
}

/// <summary>The player's figures on a sheet over the lower part of the hero's page. A tap beside it closes it.</summary>
public sealed class ProfileStatisticWindow : UIView<ProfileStatisticWindowData>, IUIOverlay
{
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;
    [Inject] readonly ToastController toasts = null!;

    ProfileStatisticWidget widget = null!;

    ProfileDto Profile => Data!.Member.Profile;

    public void ChangeName()
    {
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.EditNameBtn, "");
        uiConfig.ChangeNamePopup.Open(new ChangeNameData { Name = Profile.Name, OnClose = OnRenamed });
    }

    public void CopyId()
    {
        toasts.CopyId(Profile.CharacterId);
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.GameUserID, $"{Profile.CharacterId}");
    }

    protected override void Build(UiRect root)
    {
        var close = root.AddCloseSignals(WindowType.Overlay).OnBackClick;
        root.AddPart("Beside").Fill().OnTap(close, AudioId.Close);
        var sheet = root.AddWindow("").Anchor(Alignment.Bottom, 0, -16, 1000, 0).Rect;
        sheet.Object.Add(new VerticalGroup { Padding = new Margins(42, 26, 42, 30), Spacing = 8 });
        sheet.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
        sheet.AddPlayerName(() => Profile.Name, () => true, ChangeName, Alignment.Centre).PreferredSize(height: 96);
        sheet.AddIdPill(() => string.Format(ScriptLocalization.IDtext, Profile.CharacterId), CopyId);
        widget = sheet.AddPart<ProfileStatisticWidget>();
        sheet.AddPrizes(place => ProfileTotals.Prizes(Profile.Statistics, place));
        sheet.AddCross(close);
        WindowMotion.Add(root.Object, sheet);
    }

    protected override void OnOpen()
    {
        widget.Init(Data!.Clan, Profile);
        widget.FollowHero(Lifetime);
    }

    protected override void OnClose() => Data!.OnComplete?.Invoke();

    void OnRenamed(string name)
    {
        Profile.Name = name;
        RebindAll();
    }
}
