namespace Corvane.Ui.Framework;

/// <summary>A control to which keys never lead while it is switched off, whatever the scene says.</summary>
public class UISelectable : QXSelectable
{
    public sealed override bool InteractabilityBlocksSelection => true;
}
