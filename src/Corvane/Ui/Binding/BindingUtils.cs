using System.Globalization;
using System.Reflection;

namespace Corvane.Ui.Binding;

/// <summary>Finds, reads and writes the public members that bindings name.</summary>
public static class BindingUtils
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<(Type, string), MemberInfo?> s_members = [];
    private static readonly Dictionary<Type, PropertyInfo[]> s_inputs = [];

    /// <summary>Makes bindings and nodes known to scene files.</summary>
    public static void Register()
    {
        ISceneBinding.ClassFor = ClassFor;
        BinderNodeTypes.Register();
    }

    /// <summary>The public field of this name, or else the property or the method; the most derived one if there are several.</summary>
    public static MemberInfo? GetMemberInfo(Type type, string memberName)
    {
        if (!s_members.TryGetValue((type, memberName), out MemberInfo? member))
        {
            s_members[(type, memberName)] = member = FindMember(type, memberName);
        }
        return member;
    }

    private static MemberInfo? FindMember(Type type, string memberName)
    {
        return First(own => own.GetField(memberName, Own)) ?? First(own => own.GetProperty(memberName, Own))
            ?? First(own => Array.Find(own.GetMethods(Own), method => method.Name == memberName));

        MemberInfo? First(Func<Type, MemberInfo?> find)
        {
            MemberInfo? found = null;
            for (Type? own = type; own is not null && found is null; own = own.BaseType)
            {
                found = find(own);
            }
            return found;
        }
    }

    /// <summary>The type that reading a field or property yields, or null.</summary>
    public static Type? UnderlyingGetType(MemberInfo? member) => member switch
    {
        FieldInfo field => field.FieldType,
        PropertyInfo { GetMethod.IsPublic: true } property => property.PropertyType,
        _ => null,
    };

    /// <summary>The type that a member takes when it is written, or null.</summary>
    public static Type? UnderlyingSetType(MemberInfo? member) => member switch
    {
        FieldInfo { IsInitOnly: false } field => field.FieldType,
        PropertyInfo { SetMethod.IsPublic: true } property => property.PropertyType,
        MethodInfo { IsGenericMethod: false } method when method.ReturnType == typeof(void) && method.GetParameters() is [{ } first, .. var others]
            && others.All(static other => other.HasDefaultValue) => first.ParameterType,
        _ => null,
    };

    /// <summary>The type of the values of a <see cref="Bindable{T}"/>, or of a table of them by an enumeration; null for any other type.</summary>
    public static Type? GetBindableValueType(Type? memberType, out Type? keyType)
    {
        keyType = null;
        if (memberType is not { IsGenericType: true })
        {
            return null;
        }
        if (memberType.GetGenericTypeDefinition() == typeof(Dictionary<,>) && memberType.GetGenericArguments() is [{ IsEnum: true } key, { } held])
        {
            keyType = key;
            memberType = held;
        }
        return memberType.IsGenericType && memberType.GetGenericTypeDefinition() == typeof(Bindable<>) ? memberType.GetGenericArguments()[0] : null;
    }

    /// <summary>Takes "Amounts[Coins]" apart.</summary>
    internal static (string Member, string? Key) SplitKey(string name) => name.Split('[', ']') is [{ } member, { } key, ..] ? (member, key) : (name, null);

    public static object? GetMemberValue(MemberInfo? member, object target) => member switch
    {
        FieldInfo field => field.GetValue(target),
        PropertyInfo property => property.GetValue(target, BindingFlags.DoNotWrapExceptions, null, null, null),
        _ => null,
    };

    /// <summary>Writes a field or property, or calls a method with the value and its defaults. Members that take a text or a wider number are given one.</summary>
    public static void SetMemberValue(MemberInfo? member, object target, object? value)
    {
        Type? taken = UnderlyingSetType(member);
        value = taken == typeof(string) ? Convert.ToString(value, CultureInfo.CurrentCulture) ?? ""
            : value is not null && IsWider(taken, value.GetType()) ? Convert.ChangeType(value, taken!, CultureInfo.InvariantCulture) : value;
        switch (member)
        {
            case FieldInfo field: field.SetValue(target, value); break;
            case PropertyInfo property: property.SetValue(target, value, BindingFlags.DoNotWrapExceptions, null, null, null); break;
            case MethodInfo method: method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, [value, .. method.GetParameters().Skip(1).Select(static other => other.DefaultValue)], null); break;
        }
    }

    /// <summary>Writes values of one type to a member. Members of this very type are written at once, all others as by <see cref="SetMemberValue"/>.</summary>
    internal static Action<T> WriterOf<T>(MemberInfo? member, object target)
    {
        MethodInfo? setter = member as MethodInfo ?? (member as PropertyInfo)?.SetMethod;
        return typeof(T) != typeof(string) && UnderlyingSetType(member) == typeof(T) && setter?.GetParameters().Length == 1
            ? setter.CreateDelegate<Action<T>>(target)
            : value => SetMemberValue(member, target, value);
    }

    /// <summary>The class of binding that follows a member: one that is told of changes, or else one that looks for them.</summary>
    private static Type? ClassFor(Type source, string memberName) => GetMemberInfo(source, SplitKey(memberName).Member) switch
    {
        { } member when GetBindableValueType(UnderlyingGetType(member), out _) is not null => typeof(SimpleBinder),
        PropertyInfo { GetMethod.IsPublic: true } when SplitKey(memberName).Key is null => typeof(BakedPropertyBinding),
        _ => null,
    };

    /// <summary>The public references of a node, which it follows.</summary>
    internal static BindReference[] InputsOf(BinderNode node)
    {
        if (!s_inputs.TryGetValue(node.GetType(), out PropertyInfo[]? inputs))
        {
            inputs = [.. node.GetType().GetProperties().Where(property => property.PropertyType.IsAssignableTo(typeof(BindReference)))];
            s_inputs[node.GetType()] = inputs;
        }
        return Array.ConvertAll(inputs, input => (BindReference)input.GetValue(node)!);
    }

    /// <summary>Whether a number type holds all numbers of another one, as near as one can show them.</summary>
    private static bool IsWider(Type? wide, Type narrow) => (wide == typeof(long) && narrow == typeof(int))
        || (wide == typeof(double) && (narrow == typeof(int) || narrow == typeof(long) || narrow == typeof(float)));

    /// <summary>Throws when a value cannot be written to a target; texts take everything.</summary>
    internal static void Check(string name, Type value, BindTarget target, bool isInverted)
    {
        Type taken = target.TargetType ?? throw new FormatException("this cannot be bound");
        if (isInverted && value != typeof(bool))
        {
            throw new FormatException($"{name} is a {value.Name}, which has no opposite");
        }
        if (taken != typeof(string) && !taken.IsAssignableFrom(value) && !IsWider(taken, value))
        {
            throw new FormatException($"{name} is a {value.Name}, not a {taken.Name}");
        }
    }

    /// <summary>A binding that fails is told of, and whoever changed the value goes on.</summary>
    internal static void LogFailure(Component binding, Exception failure)
    {
        QXOutput.LogError($"Error in binder {binding.SceneObject.Name} [{binding.GetType().FullName}]");
        QXOutput.LogException(failure, binding);
    }
}
