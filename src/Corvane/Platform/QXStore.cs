namespace Corvane.Platform;

/// <summary>The platform's store, which takes real money. A desktop has none, so that no product can be had there and views hide what would need one.</summary>
public static class QXStore
{
    public enum ErrorCodes { None, ItemUnavailable, Cancelled, Error }

    /// <summary>What the store says of a product.</summary>
    public static ErrorCodes Ask(string productId) => productId.Length > 0 ? ErrorCodes.ItemUnavailable : ErrorCodes.Error;
}
