using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Dtos.Profile;

namespace Game.UI.Views;

public sealed class ProfileWindowData(ProfileDto profile) : UIData
{
    public ProfileDto Profile => profile;
}

/// <summary>The profile of any player, from a clan's list or a ranking.</summary>
public sealed class ProfileWindow : UIView<ProfileWindowData>, IUIFullScreen
{
    ProfileHeader header = null!;
    ProfileWindowWidget widget = null!;

    protected override void Build(UiRect root)
    {
        (var frame, header) = ProfileHeader.AddFrame(root, bodyTop: 420);
        frame.Top.AddBanner("violet", "").Bind(() => ScriptLocalization.Profile_Title).Rect.Parent!.Anchor(Alignment.Top, 0, 28, 620, 116);
        widget = frame.Body.AddPart<ProfileWindowWidget>().Fill();
        frame.Footer.AddPrizes(place => ProfileTotals.Prizes(Data!.Profile.Statistics, place));
    }

    protected override void OnOpen()
    {
        header.Init(Data!.Profile, Lifetime);
        widget.Init(Data.Profile, Lifetime);
    }
}
