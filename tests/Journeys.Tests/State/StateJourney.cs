using Game.Net;
using Kalvo.Engine.Descriptions;
using Shared.Protocol.Lobby;
using Shared.Types;

namespace Journeys.Tests.State;

/// <summary>The base of journeys that use the player's controllers directly, as screens do.</summary>
public abstract class StateJourney : Journey
{
    protected UserModel User => Player.Service<UserModel>();
    protected UserEquipmentController Equipment => Player.Service<UserEquipmentController>();
    protected UserCampaignController Campaign => Player.Service<UserCampaignController>();
    protected UserTalentController Talents => Player.Service<UserTalentController>();
    protected QuestController Quests => Player.Service<QuestController>();
    protected UserOnlineTimeRewardController OnlineTime => Player.Service<UserOnlineTimeRewardController>();
    protected Rpc Rpc => Player.Service<RpcController>().Rpc;

    /// <summary>Starts the client and waits until its first calls are over.</summary>
    protected void Start(Account? account = null)
    {
        Player.Start(account);
        Player.Until(() => Player.Service<UserProfileController>().Character != null);
        Player.Pass(2);
    }

    /// <summary>A battle that nobody plays; false when the server does not let it begin.</summary>
    protected bool Fight(BattleCompleteRequest result)
    {
        if (Player.Await(Rpc.Request(new BattleBeginRequest { Chapter = result.Chapter, Mission = result.Mission })).Result is not { } begun)
            return false;

        result.BattleId = begun.BattleId;
        var answer = Player.Await(Rpc.Request(result)).Result!;

        // What the delivery of a session's result does with the answer.
        User.Energy.Current = answer.Energy;
        User.EnergyRegenTimestamp = Root.ServerToLocalTime(answer.EnergyRegenTimestamp);
        Campaign.ApplyCampaignProgress(answer.Campaign);
        return true;
    }

    /// <summary>An item that only the device knows.</summary>
    protected EquipmentData NewItem(EquipmentItemType type, EquipmentItemRarity rarity, int level = 1) => new()
    {
        ObjectId = ObjectId.New(),
        Id = Server.Settings.Items.OfType<Settings.Game.Entity.EquipmentDescriptor>().Last(row => row.Type == type && row.Rarity == rarity).ClientId,
        Type = Enum.Parse<EquipmentType>(type.ToString()),
        Level = level,
    };
}
