using System.Text;

namespace IAP;

/// <summary>
/// The receipts of one user that the server has yet to honour. They are kept in a file, one a line,
/// so that they outlast a failed call and the end of the program.
/// </summary>
sealed class PendingReceipts(string userId)
{
    string File => $"Purchases/{Uri.EscapeDataString(userId)}.txt";

    /// <summary>The oldest first. A file with a damaged line is kept aside.</summary>
    public Receipt[] All
    {
        get
        {
            string[] lines = Encoding
                .UTF8.GetString(UserFolder.Read(File) ?? [])
                .Split('\n', StringSplitOptions.RemoveEmptyEntries);
            Receipt[] receipts = [.. lines.Select(Receipt.Parse).OfType<Receipt>()];
            if (receipts.Length < lines.Length)
            {
                SaveManager.ReportDamage(File, "A line is no receipt.");
                Save(receipts);
            }
            return receipts;
        }
    }

    /// <summary>A product that is pending already keeps its receipt.</summary>
    public Receipt Issue(string productId)
    {
        if (All.FirstOrDefault(pending => pending.ProductId == productId) is { } earlier)
            return earlier;
        var receipt = new Receipt(userId, productId, Guid.NewGuid());
        Save([.. All, receipt]);
        return receipt;
    }

    public void Finish(Receipt receipt) => Save([.. All.Except([receipt])]);

    void Save(Receipt[] receipts)
    {
        if (receipts.Length == 0)
            UserFolder.Delete(File);
        else
            UserFolder.Write(
                File,
                Encoding.UTF8.GetBytes(string.Join('\n', receipts.Select(receipt => receipt.Text)))
            );
    }
}
