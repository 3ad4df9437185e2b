namespace PellucorSDK;

/// <summary>The SDK's ready-made event for something that the player gained or spent.</summary>
public sealed record ProductMovementInfo
{
    public string? ProductType;
    public long ProductAmount, ProductBalance;
    public string? Action, TriggerId, TriggerSourceId;
    public long UserCost;
    public int LevelId;

    /// <summary>Sent only when it was set.</summary>
    public int SecondaryLevelId = int.MinValue;

    public int BundleVersion;
    public bool IsDepositorClient;

    public CustomParams toCustomParams()
    {
        var all = new CustomParams();
        all.PutString(nameof(ProductType), ProductType);
        all.PutLong(nameof(ProductAmount), ProductAmount);
        all.PutLong(nameof(ProductBalance), ProductBalance);
        all.PutString(nameof(Action), Action);
        all.PutString(nameof(TriggerId), TriggerId);
        all.PutString(nameof(TriggerSourceId), TriggerSourceId);
        all.PutLong(nameof(UserCost), UserCost);
        all.PutInt(nameof(LevelId), LevelId);
        all.PutInt("BundleVer", BundleVersion);
        all.PutBool(nameof(IsDepositorClient), IsDepositorClient);
        all.PutDefault(nameof(SecondaryLevelId), SecondaryLevelId);
        return all;
    }
}
