using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>A picture that is moved for some of the things that it shows, and is in its place for all others.</summary>
public abstract class ViewTransformOffset<T> : ViewBase<ViewTransformOffsetParameters<T>>
{
    private readonly TransformOffsets<T> m_offsets = null!;
    private (Vector2 Position, Quaternion Rotation, Vector3 Scale)? m_original;

    protected override void OnSetup(ViewTransformOffsetParameters<T> parameters)
    {
        ResetOffset();
        m_original = (RectTransform.AnchoredPosition, RectTransform.LocalRotation, RectTransform.LocalScale);
        m_offsets.ApplyOffset(parameters.Identifier, RectTransform);
    }

    private void ResetOffset()
    {
        if (m_original is { } original)
        {
            (RectTransform.AnchoredPosition, RectTransform.LocalRotation, RectTransform.LocalScale) = original;
            m_original = null;
        }
    }
}
