/*
 * Turns one text into a boxed value of the type a scene member asks for, keeping no state between
 * calls. Read tries the cases from top to bottom and the first that fits wins; lists come back to
 * Read for each element, while vectors and curves go through Numbers and Number. Bad text ends in
 * an exception, which SceneReader catches and tells again with the place in the file.
 */
using System.Collections;
using System.Globalization;

namespace Engine;

/// <summary>Turns the texts of scene files into values.</summary>
internal static class ValueReader
{
    /// <summary>Reads a value of any type that scene files may hold; references are left to the reader of the file.</summary>
    public static object Read(Type type, string text)
    {
        // A nullable type is read as the type inside it, since a boxed int also fits an int?
        // member.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
        {
            return text;
        }
        if (type.IsEnum)
        {
            // Enum.Parse would also take numbers such as "3" or "-1", so the first character must
            // be 'A' or higher. Spaces become commas to combine flags: "Left Right" is parsed as
            // "Left,Right".
            return text.AsSpan().TrimStart() is [>= 'A', ..] ? Enum.Parse(type, text.Replace(' ', ','), ignoreCase: true) : throw new FormatException($"'{text}' is no {type.Name}");
        }
        if (Resources.IsAsset(type))
        {
            return Resources.Find(type, text) ?? throw new FormatException($"there is no {type.Name} '{text}'");
        }
        if (type.IsSubclassOf(typeof(Component)))
        {
            // Only components on the template's own object are looked at, not those on its
            // children.
            return Resources.Find<SceneObject>(text)?.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw new FormatException($"there is no template '{text}' with a {type.Name}");
        }
        if (type.IsArray || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)))
        {
            return ReadList(type, text);
        }
        // Primitives skip their own Parse, which would follow the machine's culture.
        // DoNotWrapExceptions lets a Parse failure arrive with its own message.
        return type switch
        {
            _ when type == typeof(Vector2) => ReadVector2(text),
            _ when type == typeof(Vector3) => ReadVector3(text),
            _ when type == typeof(Quaternion) => Maths.Euler(ReadVector3(text)),
            _ when type == typeof(Vector4) => Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default,
            _ when type == typeof(Colour) => Colour.Parse(text),
            _ when type == typeof(AnimationCurve) => ReadCurve(text),
            _ when type.GetMethod("Parse", [typeof(string)]) is { IsStatic: true } parse && !type.IsPrimitive => parse.Invoke(null, System.Reflection.BindingFlags.DoNotWrapExceptions, null, [text], null)!,
            _ when type == typeof(float) => Number(text),
            _ => Convert.ChangeType(text, type, CultureInfo.InvariantCulture),
        };
    }

    public static Vector3 ReadVector3(string text)
    {
        float[] numbers = Numbers(text, 3);
        return new Vector3(numbers[0], numbers[1], numbers[2]);
    }

    public static Vector2 ReadVector2(string text)
    {
        float[] numbers = Numbers(text, 2);
        return new Vector2(numbers[0], numbers[1]);
    }

    /// <summary>
    /// Spaces and commas both separate, so "1, 2 3" gives three numbers; a negative count accepts
    /// however many there are.
    /// </summary>
    public static float[] Numbers(string text, int count)
    {
        float[] numbers = [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(Number)];
        return numbers.Length == count || count < 0 ? numbers : throw new FormatException($"'{text}' should be {count} numbers");
    }

    /// <summary>
    /// float.Parse lets "NaN" through and turns "1e39" into infinity, so both are refused here.
    /// </summary>
    private static float Number(string text) =>
        float.Parse(text, CultureInfo.InvariantCulture) is var number && float.IsFinite(number) ? number : throw new OverflowException($"{text} is no number that can be used");

    private static object ReadList(Type type, string text)
    {
        Type element = type.GetElementType() ?? type.GetGenericArguments()[0];
        // Spaces part the elements, so a vector in a list needs commas inside: "0,1 2,3" is two
        // Vector2.
        object[] values = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => Read(element, part))];
        if (type.IsArray)
        {
            var array = Array.CreateInstance(element, values.Length);
            values.CopyTo(array, 0);
            return array;
        }
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (object value in values)
        {
            list.Add(value);
        }
        return list;
    }

    /// <summary>Keys as "time,value" with the slopes after them when they are not level: "0,0,1,1 1,1,1,1".</summary>
    private static AnimationCurve ReadCurve(string text)
    {
        var curve = new AnimationCurve();
        foreach (string key in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            float[] numbers = Numbers(key, -1);
            // Slopes left out become 0: "0.5,2" is a level key. Time and value must both be there.
            curve.Add(new Keyframe(numbers[0], numbers[1], numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3)));
        }
        return curve;
    }
}
