/*
 * Fills the writable properties of a message type with seeded random values. Make creates the
 * object, Value picks by property type, and types without a case of their own go back through
 * MakeArray or Make, so nested messages are filled too. The visitors and game definitions supply
 * ids that exist.
 */
using System.Reflection;
using ClientDataApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Makes requests that could be real ones: every field has a value that the game knows, or one at the edge of what a number can be.</summary>
internal sealed class Guess(GameDefinitions game, Visitor self, Visitor other)
{
    private static readonly long[] s_numbers = [0, 1, -1, 100, int.MaxValue, int.MinValue];

    /// <summary>
    /// The fixed seed gives the same values for the same order of calls, so a failing request can
    /// be made again.
    /// </summary>
    private readonly Random m_random = new(7);

    public object Make(Type type)
    {
        object message = Activator.CreateInstance(type)!;
        foreach (PropertyInfo field in type.GetProperties().Where(field => field.CanWrite && field.GetIndexParameters().Length == 0))
        {
            field.SetValue(message, Value(field.PropertyType));
        }
        return message;
    }

    /// <summary>
    /// One int in three is a Glimlet and one long in three the other visitor's account; the rest
    /// come from the edge numbers.
    /// </summary>
    private object? Value(Type type) =>
        type == typeof(string) ? Pick("", self.GameId, other.GameId, $"{other.AccountId}", $"{game.Events![0]!.Event:D}")
        : type == typeof(byte[]) ? new byte[m_random.Next(4)]
        : type == typeof(bool) ? m_random.Next(2) == 0
        : type == typeof(float) ? m_random.NextSingle()
        : type == typeof(int) ? m_random.Next(3) == 0 ? (int)Pick(Enum.GetValues<Glimlet>()) : unchecked((int)Pick(s_numbers))
        : type == typeof(long) ? m_random.Next(3) == 0 ? other.AccountId : Pick(s_numbers)
        : type.IsEnum ? Enum.GetValues(type) is { Length: > 0 } values ? values.GetValue(m_random.Next(values.Length)) : Activator.CreateInstance(type)
        : type.IsArray ? MakeArray(type.GetElementType()!)
        : Make(type);

    private Array MakeArray(Type element)
    {
        var array = Array.CreateInstance(element, m_random.Next(4));
        for (int i = 0; i < array.Length; i++)
        {
            // About one in five elements of a class type, strings included, is null.
            array.SetValue(element.IsClass && m_random.Next(5) == 0 ? null : Value(element), i);
        }
        return array;
    }

    private T Pick<T>(params T[] all) => all[m_random.Next(all.Length)];
}
