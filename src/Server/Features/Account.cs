using Server.Players;
using Server.Storage;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Protocol.Notify;

namespace Server.Features;

/// <summary>The character as a whole, and what the player sets for it.</summary>
static class Account
{
    const int LastTutorStage = 10099, MaxPushTokenLength = 4096;

    public static TimeResponse Answer(Player player, TimeRequest request) => new() { Time = player.Now };

    public static ProfileResponse Answer(Player player, ProfileRequest request)
    {
        player.RegenerateEnergy();
        return new() { Character = player.Character };
    }

    public static StatisticsResponse Answer(Player player, StatisticsRequest request) => new() { Statistics = player.Character.Statistics };

    public static EnergyResponse Answer(Player player, EnergyRequest request)
    {
        player.RegenerateEnergy();
        return new() { Energy = player.Character.Inventory.Energy, EnergyRegenTimestamp = player.Character.Inventory.EnergyRegenTimestamp };
    }

    /// <summary>Taking the flags is a change like any other, so a resend after a lost answer gets them again.</summary>
    public static ChangesResponse Answer(Player player, ChangesRequest request) =>
        new() { Flags = player.Work.TakeFlags(player.Id) | player.Work.Context.Switches.TakeFlags() };

    public static RenameResponse Answer(Player player, RenameRequest request)
    {
        var constants = player.Settings.Constants;
        var name = Names.Check(request.Name, constants.PlayerNameLengthMin, constants.PlayerNameLengthMax);
        if (!player.Character.FreeRenameAvailable)
            player.Inventory.TakeCrystals(constants.PlayerRenameCrystalCost);
        player.Character.FreeRenameAvailable = false;
        player.Character.Name = name;
        return new();
    }

    public static AvatarGetResponse Answer(Player player, AvatarGetRequest request) => new() { Avatar = player.Character.Avatar };

    /// <summary>A free portrait is the player's own once it was chosen: the client marks all others until the player owns a second one.</summary>
    public static AvatarSetResponse Answer(Player player, AvatarSetRequest request)
    {
        var avatar = player.Settings.Avatars.Find(row => row.Type == request.AvatarType) ?? throw new Refusal(ErrorCode.AvatarDescriptorNotFound);
        var own = player.Character.Avatar.AvailableAvatars;
        if (!own.Contains(avatar.Type))
        {
            if (!avatar.IsFree)
                throw new Refusal(ErrorCode.AvatarIsNotAvailable);
            own.Add(avatar.Type);
        }

        player.Character.Avatar.CurrentAvatar = avatar.Type;
        return new() { Avatar = player.Character.Avatar };
    }

    public static SetPushNotificationSettingsResponse Answer(Player player, SetPushNotificationSettingsRequest request)
    {
        var kinds = (request.DisabledPushSettings ?? []).Distinct().ToList();
        if (!kinds.TrueForAll(Enum.IsDefined))
            throw new Refusal(ErrorCode.UnknownError);

        player.Character.Settings.DisabledPushNotifications = kinds;
        return new();
    }

    public static NotifyTokenLinkResponse Answer(Player player, NotifyTokenLinkRequest request)
    {
        if (request.Token is not { Length: <= MaxPushTokenLength })
            throw new Refusal(ErrorCode.UnknownError);

        player.State.PushToken = request.Token;
        return new();
    }

    /// <summary>Progress never goes back.</summary>
    public static SetTutorStageResponse Answer(Player player, SetTutorStageRequest request)
    {
        if (request.StageNumber is < 0 or > LastTutorStage)
            throw new Refusal(ErrorCode.UnknownError);

        player.Character.TutorProgress.CurrentStage = Math.Max(player.Character.TutorProgress.CurrentStage, request.StageNumber);
        return new();
    }

    public static FinishTutorResponse Answer(Player player, FinishTutorRequest request)
    {
        player.Character.TutorProgress.IsFinished = true;
        player.ReachMilestone(nameof(AnalyticsEvent.TutorialComplete));
        return new() { AnalyticsDelta = player.Milestones };
    }
}
