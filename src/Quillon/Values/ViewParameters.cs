namespace Quillon;

/// <summary>What a view is to show. Two of them are equal when they are of one class: they say which kind of data is shown, not which.</summary>
public class ViewParameters
{
    public virtual object Clone() => MemberwiseClone();

    public override bool Equals(object? obj) => obj is ViewParameters && obj.GetType() == GetType();

    /// <summary>Tells one object from the other, so that lists find the place of an entry.</summary>
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}
