using System.Reflection;
using System.Reflection.Emit;
using Corvane.App;

namespace Corvane.Tests;

/// <summary>Folders of the game are layers: each uses only those before it.</summary>
public sealed class LayersTests
{
    private static readonly string[] s_layers =
    [
        "Corvane.Platform", "Corvane.Localisation", "Corvane.Data", "Corvane.Input", "Corvane.Ui.Framework", "Corvane.Backend",
        "Corvane.Meta", "Corvane.Ui", "Corvane.Race", "Corvane.Screens", "Corvane",
    ];

    private static readonly Dictionary<short, OpCode> s_operations = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(operation => operation.Value);

    [Fact]
    public void No_layer_knows_of_those_above_it()
    {
        var upward = new SortedSet<string>();
        foreach (Type user in typeof(Game).Assembly.GetTypes().Where(type => type.Namespace is not null))
        {
            upward.UnionWith(TypesUsedBy(user).Where(used => Layer(used) > Layer(user)).Select(used => $"{Named(user)} uses {Named(used)}"));
        }
        Assert.True(upward.Count == 0, string.Join('\n', upward));
    }

    private static int Layer(Type type) => type.Assembly == typeof(Game).Assembly && type.Namespace is { } name
        ? Array.FindIndex(s_layers, layer => name == layer || name.StartsWith(layer + ".", StringComparison.Ordinal))
        : -1;

    private static string Named(Type type)
    {
        while (type.DeclaringType is { } outer)
        {
            type = outer;
        }
        return type.FullName ?? type.Name;
    }

    private static IEnumerable<Type> TypesUsedBy(Type type)
    {
        const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic
            | BindingFlags.Instance | BindingFlags.Static;

        IEnumerable<Type?> used = type.GetInterfaces().Append(type.BaseType)
            .Concat(type.GetFields(Own).Select(field => field.FieldType))
            .Concat(type.GetMethods(Own).SelectMany(method => method.GetParameters().Select(parameter => parameter.ParameterType).Append(method.ReturnType)))
            .Concat(type.GetMethods(Own).Cast<MethodBase>().Concat(type.GetConstructors(Own)).SelectMany(TypesInBody));
        return used.OfType<Type>().SelectMany(WithArguments);
    }

    private static IEnumerable<Type> WithArguments(Type type) => type.HasElementType
        ? WithArguments(type.GetElementType()!)
        : type.GetGenericArguments().SelectMany(WithArguments).Append(type);

    private static IEnumerable<Type?> TypesInBody(MethodBase method)
    {
        if (method.GetMethodBody() is not { } body)
        {
            yield break;
        }
        foreach (LocalVariableInfo local in body.LocalVariables)
        {
            yield return local.LocalType;
        }

        byte[] code = body.GetILAsByteArray()!;
        Type[]? typeArguments = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        Type[]? methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int at = 0; at < code.Length;)
        {
            OpCode operation = code[at] == 0xFE ? s_operations[(short)(0xFE00 | code[at + 1])] : s_operations[code[at]];
            at += operation.Size;
            if (operation.OperandType is OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok)
            {
                MemberInfo member = method.Module.ResolveMember(BitConverter.ToInt32(code, at), typeArguments, methodArguments)!;
                yield return member as Type ?? member.DeclaringType;
                if (member is MethodInfo { IsGenericMethod: true } generic)
                {
                    foreach (Type argument in generic.GetGenericArguments())
                    {
                        yield return argument;
                    }
                }
            }
            at += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
