namespace Quillon.Collections;

/// <summary>Something that a visitor can deal with.</summary>
public interface Visitable
{
    /// <summary>Calls <see cref="Visitor.Visit"/> with itself as its own class.</summary>
    void Accept(Visitor visitor, IVistorParams? args);
}
