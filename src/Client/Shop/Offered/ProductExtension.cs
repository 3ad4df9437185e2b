using Platform;

namespace Game.Shop;

/// <summary>Offered to authors: a product of the store as one line for the log.</summary>
public static class ProductExtension
{
    /// <summary>For the log. The store's own id of a product is the game's.</summary>
    public static string ToStringEx(this StoreProduct product) =>
        string.Join(" - ", product.Id, product.Id, product.Title, product.Description, product.Currency, product.PriceText);
}
