using Corvane.Data.Cards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>The cap of a power-up: the sign of its rarity, by which one also sees from afar whether it is taken along.</summary>
public sealed class ViewGlimletCap : ViewBase<ViewGlimletCapParameters>
{
    private readonly AspectFitter m_shape = null!;

    public Bindable<Sprite?> Sign { get; } = new();

    public Bindable<bool> IsLit { get; } = new();

    public Bindable<bool> IsActivated { get; } = new();

    protected override void OnSetup(ViewGlimletCapParameters parameters)
    {
        (IsLit.Value, IsActivated.Value) = (parameters.IsLit, parameters.IsActivated);
        if (RarityDefinition.Get(parameters.Rarity)?.FrameSprite is { } sign)
        {
            Sign.Value = sign;
            m_shape.AspectRatio = sign.Size.X / sign.Size.Y;
        }
    }
}
