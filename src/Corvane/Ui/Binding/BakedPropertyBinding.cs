using System.Reflection;

namespace Corvane.Ui.Binding;

/// <summary>Writes a property that tells nobody of its changes to one member: it looks in each frame, and allocates only when there is a change.</summary>
public sealed class BakedPropertyBinding : Component, ISceneBinding
{
    private static readonly MethodInfo s_watch = typeof(BakedPropertyBinding).GetMethod(nameof(Watch), BindingFlags.Static | BindingFlags.NonPublic)!;

    private EngineObject m_source = null!;
    private string m_member = "";
    private BindTarget m_target = null!;
    private bool m_invert;

    /// <summary>Null once something went wrong: whoever shows the page anew may have what was missing.</summary>
    private Func<bool>? m_hasChanged;

    private PropertyInfo Property => (PropertyInfo)BindingUtils.GetMemberInfo(m_source.GetType(), m_member)!;

    public void Bind(EngineObject source, string member, EngineObject target, string targetMember, bool isInverted)
    {
        (m_source, m_member, m_target, m_invert) = (source, member, new BindTarget(target, targetMember), isInverted);
        BindingUtils.Check(member, Property.PropertyType, m_target, isInverted);
    }

    protected override void OnEnable() =>
        m_hasChanged = (Func<bool>)s_watch.MakeGenericMethod(Property.PropertyType).Invoke(null, [Property.GetMethod!, m_source])!;

    /// <summary>After all others have done what they do in this frame.</summary>
    protected override void LateUpdate()
    {
        try
        {
            if (m_hasChanged?.Invoke() == true)
            {
                object? value = BindingUtils.GetMemberValue(Property, m_source);
                m_target.SetValue(m_invert ? value is false : value);
            }
        }
        catch (Exception failure)
        {
            BindingUtils.LogFailure(this, failure);
            m_hasChanged = null;
        }
    }

    private static Func<bool> Watch<T>(MethodInfo getter, object source)
    {
        Func<T> read = getter.CreateDelegate<Func<T>>(source);
        (T? last, bool isFirst) = (default, true);
        return () =>
        {
            T now = read();
            if (!isFirst && EqualityComparer<T>.Default.Equals(now, last))
            {
                return false;
            }
            (last, isFirst) = (now, false);
            return true;
        };
    }
}
