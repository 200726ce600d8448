namespace Quillon.Collections;

/// <summary>Does something of its own with each exact type of element.</summary>
public abstract class Visitor
{
    private readonly Dictionary<Type, Action<object?, object?>> m_functionLookup = [];

    /// <summary>Calls what is registered for exactly this type; without it nothing happens.</summary>
    public void Visit<T>(T element, object? args = null)
    {
        if (m_functionLookup.TryGetValue(typeof(T), out Action<object?, object?>? function))
        {
            function(element, args);
        }
    }

    protected void AddVisitor<T>(Action<T, object?> function) => m_functionLookup.Add(typeof(T), (element, args) => function((T)element!, args));
}
