namespace Corvane.Ui.Framework;

/// <summary>A control that gives way when it is pressed, and to which keys never lead while it is switched off.</summary>
public class UIClickable : QXCurveAnimatedGraphic
{
    public sealed override bool InteractabilityBlocksSelection => true;
}
