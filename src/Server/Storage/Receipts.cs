namespace Server.Storage;

/// <summary>The store purchases that were credited, over all accounts: a receipt counts only once, even if another account brings it.</summary>
static class Receipts
{
    public static ObjectId? FindCreditedAccount(this Database database, string orderId) =>
        database.Read("SELECT account FROM receipts WHERE id = $1", orderId) is string account ? ObjectId.Parse(account) : null;

    public static void AddCredited(this Database database, StoreReceipt receipt, ObjectId account, DateTime now) => database.Write(
        "INSERT INTO receipts (id, account, product, offer, credited) VALUES ($1, $2, $3, $4, $5)",
        receipt.OrderId, account, receipt.ProductId, receipt.OfferId, now);
}
