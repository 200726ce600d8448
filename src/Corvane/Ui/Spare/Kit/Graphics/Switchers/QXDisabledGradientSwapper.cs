using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>The same towards the colours that everything has while it is switched off.</summary>
public sealed class QXDisabledGradientSwapper : QXGradientColourSwapper
{
    protected override (Colour Start, Colour End) SwapTo => QXUIEffectManager.Instance.OrNull()?.DisabledGradient ?? base.SwapTo;
}
