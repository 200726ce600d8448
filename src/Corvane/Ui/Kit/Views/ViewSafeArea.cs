/*
 * Spreads one set of safe area parameters over many bindables, so that a binding can take a
 * corner, a single edge or a negated value without arithmetic of its own. OnSetup writes them all
 * in one go, and nothing here listens for later changes.
 */
using Corvane.Platform;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Offers the free part of the screen to whatever is bound to it.</summary>
public sealed class ViewSafeArea : ViewBase<ViewSafeAreaParameters>
{
    public Bindable<Vector2> OffsetMin { get; } = new();

    public Bindable<Vector2> OffsetMax { get; } = new();

    public Bindable<Vector2> OffsetMinInverse { get; } = new();

    public Bindable<Vector2> OffsetMaxInverse { get; } = new();

    public Bindable<Vector2> AnchorsMin { get; } = new();

    public Bindable<Vector2> AnchorsMax { get; } = new();

    /// <summary>
    /// Lengths without sign: an OffsetMax of (-30, -90) gives 30 at the right and 90 at the top.
    /// </summary>
    public Bindable<float> PixelsTop { get; } = new();

    public Bindable<float> PixelsBottom { get; } = new();

    public Bindable<float> PixelsLeft { get; } = new();

    public Bindable<float> PixelsRight { get; } = new();

    /// <summary>
    /// Negated lengths, so never above zero whatever the offset's sign: that same top edge gives
    /// -90 here, but 90 in OffsetMaxInverse.
    /// </summary>
    public Bindable<float> PixelsTopNegative { get; } = new();

    public Bindable<float> PixelsBottomNegative { get; } = new();

    public Bindable<float> PixelsLeftNegative { get; } = new();

    public Bindable<float> PixelsRightNegative { get; } = new();

    public Bindable<float> AnchorTop { get; } = new();

    public Bindable<float> AnchorBottom { get; } = new();

    public Bindable<float> AnchorLeft { get; } = new();

    public Bindable<float> AnchorRight { get; } = new();

    public Bindable<bool> IsRatioIPad { get; } = new();

    /// <summary>
    /// The negative lengths are read back from the positive bindables, so those must be written
    /// first.
    /// </summary>
    protected override void OnSetup(ViewSafeAreaParameters parameters)
    {
        (OffsetMin.Value, OffsetMax.Value) = (parameters.OffsetMin, parameters.OffsetMax);
        (OffsetMinInverse.Value, OffsetMaxInverse.Value) = (-parameters.OffsetMin, -parameters.OffsetMax);
        (AnchorsMin.Value, AnchorsMax.Value) = (parameters.AnchorMin, parameters.AnchorMax);
        (PixelsLeft.Value, PixelsBottom.Value) = (Math.Abs(parameters.OffsetMin.X), Math.Abs(parameters.OffsetMin.Y));
        (PixelsRight.Value, PixelsTop.Value) = (Math.Abs(parameters.OffsetMax.X), Math.Abs(parameters.OffsetMax.Y));
        (PixelsLeftNegative.Value, PixelsBottomNegative.Value) = (-PixelsLeft.Value, -PixelsBottom.Value);
        (PixelsRightNegative.Value, PixelsTopNegative.Value) = (-PixelsRight.Value, -PixelsTop.Value);
        (AnchorLeft.Value, AnchorBottom.Value) = (parameters.AnchorMin.X, parameters.AnchorMin.Y);
        (AnchorRight.Value, AnchorTop.Value) = (parameters.AnchorMax.X, parameters.AnchorMax.Y);
        // Comes from the device, not from the parameters.
        IsRatioIPad.Value = SupportedDevices.IsRatioIpad();
    }
}
