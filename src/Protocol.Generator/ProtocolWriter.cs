namespace Protocol.Generator;

/// <summary>Writes what a protocol has beside its messages: the factory and, where messages arrive, the dispatcher.</summary>
internal static class ProtocolWriter
{
    public static string WriteFactory(Protocol protocol)
    {
        var code = new CodeWriter();
        code.Line($"namespace {protocol.Name};").Line();
        code.Summary("Makes an empty message from its id.");
        code.Block("public static class MessageClassFactory", () =>
        {
            code.Summary("A new message of the class that has this id; an unknown id fails.");
            code.Line("public static object createInstance(int id) => id switch").Line("{");
            foreach (Message message in protocol.Messages)
            {
                code.Line($"    {message.Name}.ID => new {message.Name}(),");
            }
            code.Line("    _ => throw new System.IndexOutOfRangeException($\"No message has the id {id}\"),").Line("};").Line();
            code.Line("public static bool isInstanceKnown(int id) => id is");
            for (int i = 0; i < protocol.Messages.Count; i++)
            {
                code.Line($"    {(i == 0 ? "" : "or ")}{protocol.Messages[i].Name}.ID{(i == protocol.Messages.Count - 1 ? ";" : "")}");
            }
        });
        return code.ToString();
    }

    public static string WriteDispatcher(Protocol protocol)
    {
        List<Message> arriving = [.. protocol.Messages.Where(message => message.Half != Half.Encode && !message.IsNested)];
        var code = new CodeWriter();
        code.Line($"namespace {protocol.Name};").Line();
        code.Summary("Decodes messages that arrive and hands each to the event of its class.");
        code.Block("public sealed class Dispatcher : global::Protocol.MessageDispatcher", () =>
        {
            code.Summary("By this number client and server recognise the protocol.");
            code.Line(FormattableString.Invariant($"public const int HASH = {protocol.Hash};")).Line();
            foreach (Message message in arriving.Where(message => message.IsKept))
            {
                code.Line($"private readonly {message.FullName} m_kept{message.Name} = new();").Line();
            }
            foreach (Message message in arriving)
            {
                code.Line($"public event System.Action<{message.FullName}>? On{message.Name};");
            }
            foreach (Message message in arriving)
            {
                code.Line().Line($"public bool TriggerOn{message.Name}({message.FullName} msg) => Trigger(On{message.Name}, msg);");
            }
            code.Line();
            code.Line("protected override Outcome DispatchKnown(int type, ref global::Protocol.NetworkBuffer buffer) => type switch").Line("{");
            foreach (Message message in arriving)
            {
                code.Line($"    {message.FullName}.ID => Decode(On{message.Name}, {(message.IsKept ? $"m_kept{message.Name}, " : "")}ref buffer),");
            }
            code.Line("    _ => Outcome.Unknown,").Line("};");
        });
        return code.ToString();
    }
}
