namespace Shared.Types.Dtos;

/// <summary>Offered to authors: points of a ladder, which hold nothing yet.</summary>
public class LadderPointsDto;

/// <summary>Offered to authors: points of a duel tournament, which hold nothing yet.</summary>
public class PvpPointsDto;
