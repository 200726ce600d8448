/*
 * Turns the written target and property of an animated value into a getter and a setter for one
 * float. ClipState binds the values of its clip once, when it is made, and then calls the pair in
 * Sample. Bind finds the object, the component and the property, and the property's type chooses
 * the helper that wraps its accessors. The pair holds on to the component it found, so one that is
 * exchanged later is not followed.
 */
using System.Reflection;

namespace Engine;

/// <summary>Leads from the name of an animated property to a call that sets it, without looking it up or boxing anything again.</summary>
internal static class ValueBinding
{
    /// <summary>
    /// The order matters: the position of x, y or z is the index into a vector, and BindColour
    /// turns a position back into its letter.
    /// </summary>
    private const string Parts = "xyzrgba";

    /// <exception cref="ArgumentException">There is no such object, component or property.</exception>
    public static (Func<float> Get, Action<float> Set) Bind(SceneObject player, AnimatedValue value)
    {
        Transform? found = value.Target.Length == 0 ? player.Transform : player.Transform.Find(value.Target);
        SceneObject owner = found?.SceneObject ?? throw new ArgumentException($"There is nothing at '{value.Target}' below {player}");
        if (value.Property == "active")
        {
            // A curve gives numbers in between, so 0.5 is the border: 0.49 hides the object, 0.5
            // shows it.
            return (() => owner.ActiveSelf ? 1 : 0, number => owner.SetActive(number >= 0.5f));
        }
        string[] words = value.Property.Split('.');
        Component component = owner.Transform;
        // A capital marks a component: "Image.colour.a" leads to Image, its property Colour and
        // the part "a", while "localScale" stays with the transform.
        if (char.IsUpper(words[0][0]))
        {
            component = owner.Components.FirstOrDefault(one => one.GetType().Name == words[0]) ?? throw new ArgumentException($"{owner} has no {words[0]}");
            words = words[1..];
        }
        string name = char.ToUpperInvariant(words[0][0]) + words[0][1..];
        PropertyInfo property = component.GetType().GetProperty(name) ?? throw new ArgumentException($"{component.GetType().Name} has no property '{words[0]}'");
        return Bind(component, property, words.Length > 1 ? words[1] : "");
    }

    private static (Func<float> Get, Action<float> Set) Bind(Component owner, PropertyInfo property, string part)
    {
        Type type = property.PropertyType;
        if (type == typeof(float))
        {
            // The property needs both a getter and a setter, even if only one gets called.
            return (property.GetMethod!.CreateDelegate<Func<float>>(owner), property.SetMethod!.CreateDelegate<Action<float>>(owner));
        }
        // "y" gives 1 and "a" gives 6; -1 means that no single part was named.
        int index = part.Length == 1 ? Parts.IndexOf(part[0], StringComparison.Ordinal) : -1;
        return type switch
        {
            _ when type == typeof(Vector2) => BindVector2(Accessors<Vector2>(owner, property), index),
            _ when type == typeof(Vector3) => BindVector3(Accessors<Vector3>(owner, property), index),
            _ when type == typeof(Colour) => BindColour(Accessors<Colour>(owner, property), index),
            _ => throw new ArgumentException($"{property.DeclaringType!.Name}.{property.Name} is no number, vector or colour"),
        };
    }

    private static (Func<T> Get, Action<T> Set) Accessors<T>(Component owner, PropertyInfo property) =>
        (property.GetMethod!.CreateDelegate<Func<T>>(owner), property.SetMethod!.CreateDelegate<Action<T>>(owner));

    /// <summary>
    /// Without a part one number sets both axes, and X answers for them.
    /// </summary>
    private static (Func<float>, Action<float>) BindVector2((Func<Vector2> Get, Action<Vector2> Set) property, int part) => part < 0
        ? (() => property.Get().X, number => property.Set(new Vector2(number)))
        : (() => property.Get()[part], number =>
        {
            // The getter returns a copy, so the changed vector must be written back. Reading it
            // anew keeps what another curve has just set on the other axis.
            Vector2 whole = property.Get();
            whole[part] = number;
            property.Set(whole);
        }
    );

    private static (Func<float>, Action<float>) BindVector3((Func<Vector3> Get, Action<Vector3> Set) property, int part) => part < 0
        ? (() => property.Get().X, number => property.Set(new Vector3(number)))
        : (() => property.Get()[part], number =>
        {
            Vector3 whole = property.Get();
            whole[part] = number;
            property.Set(whole);
        }
    );

    /// <summary>
    /// -1 becomes position 0, an "x", which falls to the last arm: a colour without a part changes
    /// its alpha.
    /// </summary>
    private static (Func<float>, Action<float>) BindColour((Func<Colour> Get, Action<Colour> Set) property, int part) => Parts[Math.Max(part, 0)] switch
    {
        'r' => (() => property.Get().R, number => property.Set(property.Get() with { R = number })),
        'g' => (() => property.Get().G, number => property.Set(property.Get() with { G = number })),
        'b' => (() => property.Get().B, number => property.Set(property.Get() with { B = number })),
        _ => (() => property.Get().A, number => property.Set(property.Get() with { A = number })),
    };
}
