namespace Corvane.Ui.Framework;

/// <summary>What a page is opened with. Two of them are equal when they are of one class.</summary>
public class GuiPageParameters
{
    public virtual object Clone() => MemberwiseClone();

    public override bool Equals(object? obj) => obj is GuiPageParameters && obj.GetType() == GetType();

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}
