/*
 * Builds messages by reflection and measures the memory they take. Fill and Value call each other
 * to set the writable properties, down through nested messages and arrays. SizeOfParts and SizeOf
 * walk the same properties in the same way, and SizeOf learns the size of one object by copying it
 * inside MemoryOf.
 */
using System.Reflection;

namespace Protocol.Tests;

/// <summary>Messages with something in every field.</summary>
internal static class Samples
{
    /// <summary>
    /// The type needs a constructor without parameters. A type that holds itself as a writable
    /// property would recurse without end.
    /// </summary>
    public static object Fill(Type type, Random random)
    {
        object message = Activator.CreateInstance(type)!;
        foreach (PropertyInfo property in type.GetProperties().Where(property => property.CanWrite))
        {
            property.SetValue(message, Value(property.PropertyType, random));
        }
        return message;
    }

    /// <summary>The memory that everything inside a message takes, itself left out.</summary>
    public static long SizeOfParts(object message)
    {
        long size = 0;
        foreach (PropertyInfo property in message.GetType().GetProperties().Where(property => property.CanWrite))
        {
            // Value types lie within the message's own block, so they add nothing here, and
            // neither do nulls.
            size += property.GetValue(message) is { } value && !property.PropertyType.IsValueType ? SizeOf(value) : 0;
        }
        return size;
    }

    /// <summary>The memory that something takes each time. The runtime may take some of its own meanwhile, so the least of several times counts.</summary>
    public static long MemoryOf(Action act)
    {
        long least = long.MaxValue;
        for (int time = 0; time < 10; time++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            act();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }

    private static long SizeOf(object value)
    {
        // A shallow copy allocates as much as the value's own block. MemberwiseClone is protected
        // and so reached by reflection; a string is copied from its characters.
        Func<object> clone = value is string text
            ? () => new string(text.AsSpan())
            : typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object>>(value);
        long own = MemoryOf(() => clone());
        // An int[] has its numbers in its own block, while a string[] holds references, so its
        // strings are added. An object met twice counts twice.
        return value switch
        {
            string or byte[] => own,
            Array array => own + (array.GetType().GetElementType()!.IsValueType ? 0 : array.Cast<object?>().Sum(element => element is null ? 0 : SizeOf(element))),
            _ => own + SizeOfParts(value),
        };
    }

    private static object Value(Type type, Random random)
    {
        if (type == typeof(byte[]))
        {
            return new byte[] { 1, 2, 3 };
        }
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, 2);
            array.SetValue(Value(type.GetElementType()!, random), 0);
            array.SetValue(Value(type.GetElementType()!, random), 1);
            return array;
        }
        // Numbers may be negative, and longs may pass 32 bits. An enum gets a random number that
        // need not be one of its named values.
        return type switch
        {
            _ when type == typeof(int) => random.Next(-5, 100000),
            _ when type == typeof(long) => random.NextInt64(-5, 1L << 40),
            _ when type == typeof(float) => random.NextSingle(),
            _ when type == typeof(double) => random.NextDouble(),
            _ when type == typeof(bool) => random.Next(2) == 1,
            _ when type == typeof(string) => "Zephro läuft",
            _ when type.IsEnum => Enum.ToObject(type, random.Next()),
            _ => Fill(type, random),
        };
    }
}
