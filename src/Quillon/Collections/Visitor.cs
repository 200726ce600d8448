namespace Quillon.Collections;

/// <summary>Does something of its own with each exact type of element.</summary>
public abstract class Visitor
{
    private readonly Dictionary<Type, Action<Visitable?, IVistorParams?>> m_functionLookup = [];

    /// <summary>Calls what is registered for exactly this type; without it nothing happens.</summary>
    public void Visit<T>(T? element, IVistorParams? args = null) where T : Visitable
    {
        if (m_functionLookup.TryGetValue(typeof(T), out Action<Visitable?, IVistorParams?>? function))
        {
            function(element, args);
        }
    }

    protected void AddVisitor<T>(Action<T, Visitor> functionPointer) where T : Visitable => m_functionLookup.Add(typeof(T), (element, _) => functionPointer((T)element!, this));

    protected void AddVisitor<T>(Action<T, Visitor, IVistorParams?> functionPointer) where T : Visitable => m_functionLookup.Add(typeof(T), (element, args) => functionPointer((T)element!, this, args));
}
