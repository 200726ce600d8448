using System.Collections;
using System.Globalization;

namespace Corvane.Ui.Binding;

/// <summary>The member from which a binding takes its value.</summary>
public class BindReference : ISceneReference
{
    private EngineObject? m_target;
    private string m_memberName = "";

    /// <summary>Which of the bindables in a table is meant.</summary>
    private Enum? m_key;

    /// <summary>The type of the values, or null if the member holds no bindable.</summary>
    public Type? ValueType => BindingUtils.GetBindableValueType(BindingUtils.UnderlyingGetType(Member), out _);

    public bool IsSet => m_target != null;

    private System.Reflection.MemberInfo? Member => m_target == null ? null : BindingUtils.GetMemberInfo(m_target.GetType(), m_memberName);

    public void PointTo(EngineObject source, string member)
    {
        (m_memberName, string? key) = BindingUtils.SplitKey(member);
        m_target = source;
        BindingUtils.GetBindableValueType(BindingUtils.UnderlyingGetType(Member), out Type? keyType);
        m_key = keyType is null ? null : (Enum)Enum.Parse(keyType, key ?? throw new FormatException($"{member} is a table and needs a key"));
        if (ValueType is not { } type || !Accepts(type))
        {
            throw new FormatException($"{member} is {(ValueType is { } wrong ? $"a {wrong.Name}" : "no bindable")}, which does not fit here");
        }
    }

    public object? GetRawValue() => GetIBindable()?.GetValue();

    /// <summary>
    /// The value as nodes compare and write it when they do not care for its type: truth values and numbers as they are, all else as text. What is not
    /// connected is an empty text.
    /// </summary>
    public object? GetValue()
    {
        object? value = GetRawValue();
        return value is bool or int or long or float ? value
            : value is null ? (ValueType == typeof(string) ? null : "")
            : Convert.ToString(value, CultureInfo.CurrentCulture);
    }

    public IBindable? GetIBindable()
    {
        object? value = m_target == null ? null : BindingUtils.GetMemberValue(Member, m_target);
        return (m_key is null ? value : (value as IDictionary)?[m_key]) as IBindable;
    }

    /// <summary>Whether values of a type can be read here.</summary>
    protected virtual bool Accepts(Type type) => true;
}
