using Server.Players;
using Shared.Protocol.Clans;

namespace Server.Features.Clans;

/// <summary>A clan as a whole: founding it, and what its elders may change.</summary>
static class Founding
{
    public static ClanStatusResponse Answer(Player player, ClanStatusRequest request) => new() { Clan = player.Work.FindClanOf(player.Id)?.ToDto() };

    public static ClanCreateResponse Answer(Player player, ClanCreateRequest request)
    {
        if (player.Work.FindClanOf(player.Id) is not null)
            throw new Refusal(ErrorCode.ClanExists);

        // The made-up clans come first, so that no player takes the name of one.
        MadeUpClans.Populate(player);
        var state = new ClanState { Created = player.Now };
        Apply(player.Work, state, new ClanUpdateRequest
        {
            Name = request.Name,
            Description = request.Description,
            Localization = request.Localization,
            Country = request.Country,
            Badge = request.Badge,
            AccessType = request.AccessType,
            RequiredPower = request.RequiredPower,
        });
        player.Inventory.TakeCrystals(player.Settings.Constants.ClanCreateCrystalCost);
        return new() { Clan = player.Found(state).ToDto() };
    }

    public static ClanUpdateResponse Answer(Player player, ClanUpdateRequest request)
    {
        var clan = player.OwnClan();
        if (clan.Member(player.Id).Rank < ClanMemberType.Elder)
            throw new Refusal(ErrorCode.ClanActionDenied);

        Apply(player.Work, clan.State, request);
        clan.Post(player.Id, new ClanUpdateMessageDto());
        clan.Notify(NotifyFlags.ClanStateUpdated);
        return new() { Clan = clan.ToDto() };
    }

    public static Clan Found(this Player player, ClanState state)
    {
        var clan = player.Work.AddClan(state);
        clan.Admit(player.Id, ClanMemberType.Leader);
        clan.Post(player.Id, new ClanCreateMessageDto());
        return clan;
    }

    static void Apply(UnitOfWork work, ClanState state, ClanUpdateRequest form)
    {
        var constants = work.Settings.Constants;
        var name = Names.Check(form.Name, constants.ClanNameLengthMin, constants.ClanNameLengthMax);
        var description = (form.Description ?? "").ReplaceLineEndings(" ").Trim();
        if (description.EnumerateRunes().Count() > constants.ClanDescriptionLengthMax)
            throw new Refusal(ErrorCode.DescriptionOutOfSize);
        if (description.Any(char.IsControl))
            throw new Refusal(ErrorCode.DescriptionContainsInvalidCharacters);
        if (!work.IsClanNameFree(name, except: state.Id))
            throw new Refusal(ErrorCode.ClanExists);

        var areKnown = Enum.IsDefined(form.Country) && Enum.IsDefined(form.Localization) && Enum.IsDefined(form.AccessType);
        if (!areKnown || form is not { Country: not Country.Any, RequiredPower: >= 0, Badge: { Background: >= 0, Pattern: >= 0, Icon: >= 0 } badge })
            throw new Refusal(ErrorCode.UnknownError);

        state.Name = name;
        state.Description = description;
        state.Language = form.Localization;
        state.Country = form.Country;
        state.Access = form.AccessType;
        state.RequiredPower = form.RequiredPower;
        state.Badge = new() { Background = badge.Background, Pattern = badge.Pattern, Icon = badge.Icon, Cup = state.Badge.Cup };
    }
}
