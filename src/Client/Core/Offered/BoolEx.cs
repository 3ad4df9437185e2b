namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: a truth value as a number, or at random.</summary>
public static class BoolEx
{
    public static int To01(this bool b) => b ? 1 : 0;
    public static bool RandomBool(this bool _) => Random.Shared.NextSingle() > 0.5f;
}
