namespace Corvane.Screens.Garage;

/// <summary>Moves the pictures of some things a little, so that all of them sit well in the same frame.</summary>
public abstract class TransformOffsets<T> : DataAsset
{
    /// <summary>Changes nothing for a thing that sits well already.</summary>
    public abstract void ApplyOffset(T identifier, RectTransform rectangle);
}
