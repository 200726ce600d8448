using System.Collections;
using System.Globalization;
using System.Reflection;
using Corvane.Backend.Player;

namespace Corvane.Backend.Messages;

/// <summary>Copies a message into an object of the game, property by property of the same name. Times travel as Unix milliseconds, spans as milliseconds.</summary>
public static class NetworkMessageUtils
{
    private const BindingFlags Anything = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.IgnoreCase;

    /// <summary>Fills the receiver with all that the provider has for it. What cannot be copied is logged and stays as it is.</summary>
    public static void CopyNetworkDataToObjectInstance(object? receiver, object? provider)
    {
        if (receiver is null || provider is null)
        {
            QXOutput.LogError(receiver is null ? "Attempting to populate a null receiver." : $"Attempting to populate receiver {receiver.GetType().Name} with an empty provider.");
            return;
        }
        foreach (PropertyInfo source in provider.GetType().GetProperties())
        {
            if (receiver.GetType().GetProperty(source.Name, Anything) is not { } target)
            {
                continue;
            }
            try
            {
                target.SetValue(receiver, Convert(source.GetValue(provider), target.PropertyType));
            }
            catch (Exception failure) when (failure is ArgumentException or InvalidCastException or FormatException or OverflowException or NotSupportedException or MissingMethodException)
            {
                QXOutput.LogError($"{provider.GetType().Name}.{source.Name} does not fit {receiver.GetType().Name}.{target.Name}: {failure.Message}");
            }
        }
    }

    private static object? Convert(object? value, Type type)
    {
        if (type != typeof(string) && FindElementType(type) is { } element)
        {
            return MakeCollection(type, element, value as IList ?? Array.Empty<object>());
        }
        return value switch
        {
            null => null,
            _ when type.IsInstanceOfType(value) => value,
            _ when type.IsEnum => Enum.ToObject(type, value),
            _ when type == typeof(DateTime) => StateChange.ToTime(System.Convert.ToInt64(value, CultureInfo.InvariantCulture)),
            _ when type == typeof(TimeSpan) => TimeSpan.FromMilliseconds(System.Convert.ToInt64(value, CultureInfo.InvariantCulture)),
            IConvertible => System.Convert.ChangeType(value, type, CultureInfo.InvariantCulture),
            _ => MakeCopy(value, type),
        };
    }

    private static object MakeCopy(object value, Type type)
    {
        object copy = Activator.CreateInstance(type)!;
        CopyNetworkDataToObjectInstance(copy, value);
        return copy;
    }

    /// <summary>What an array, a list or a set holds; null for everything else.</summary>
    private static Type? FindElementType(Type type) => type.IsArray ? type.GetElementType() : type.GetInterfaces().Append(type)
        .FirstOrDefault(one => one.IsGenericType && one.GetGenericTypeDefinition() == typeof(IEnumerable<>))?.GetGenericArguments()[0];

    /// <summary>A collection is never missing, even if nothing was sent for it.</summary>
    private static object MakeCollection(Type type, Type element, IList source)
    {
        var elements = Array.CreateInstance(element, source.Count);
        for (int i = 0; i < source.Count; i++)
        {
            elements.SetValue(Convert(source[i], element), i);
        }
        return type.IsInstanceOfType(elements) ? elements : Activator.CreateInstance(type, elements)!;
    }
}
