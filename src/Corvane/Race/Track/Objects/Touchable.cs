using Quillon.Collections;

namespace Corvane.Race.Track;

/// <summary>Something on the track that racers and weapons drive through. What happens then is up to the visitor of whoever touches it.</summary>
public abstract class Touchable : Component, Visitable
{
    public abstract void Accept(Visitor visitor, IVistorParams? args = null);
}

/// <summary>The same, which shows itself to visitors as what it is.</summary>
/// <typeparam name="T">The class for which visitors have a handler.</typeparam>
public abstract class Touchable<T> : Touchable where T : Touchable<T>
{
    public sealed override void Accept(Visitor visitor, IVistorParams? args = null) => visitor.Visit((T)this, args);
}
