using System.Globalization;

namespace ContentBuilder.Records;

/// <summary>
/// Spares designers repetition. An element of a list may be "like" another one before it, named by its first member, and then
/// says only what differs. With "each" it stands for a whole family: one element for each value, or each combination of values,
/// which its texts name in braces. The values may also be the rows of another table. In a family a number may grow: from a start
/// by a step, or by a factor.
/// </summary>
internal sealed class Families(OrderedDictionary<string, SourceNode> tables)
{
    private const string Like = "like", Each = "each", Variant = "VariantBase", Except = " without ";

    /// <summary>Writes out everything below a node.</summary>
    public SourceNode Expand(SourceNode node)
    {
        if (node.Members is { } members)
        {
            return node.With(new OrderedDictionary<string, SourceNode>(members.Select(member => KeyValuePair.Create(member.Key, Expand(member.Value)))));
        }
        if (node.Items is not { } items)
        {
            return node;
        }
        var all = new List<SourceNode>();
        foreach (SourceNode item in items)
        {
            all.AddRange(ExpandItem(item, all).Select(Expand));
        }
        return node.With(all);
    }

    private IEnumerable<SourceNode> ExpandItem(SourceNode item, List<SourceNode> before)
    {
        if (item.Members is not { } members)
        {
            return [item];
        }
        if (members.TryGetValue(Like, out SourceNode? like))
        {
            SourceNode model = before.Find(other => other.Members?.GetAt(0).Value.Value is string name && name == like.Value as string)
                ?? throw like.Mistake($"there is no '{like.Value}' before it that it could be like");
            item = Merge(model, item);
        }
        if (!item.Members!.TryGetValue(Each, out SourceNode? each))
        {
            return [Without(item)];
        }
        return Combinations(each).Select((values, index) => Fill(Without(item), values, index));
    }

    private static SourceNode Without(SourceNode item) =>
        item.With(new OrderedDictionary<string, SourceNode>(item.Members!.Where(member => member.Key is not (Like or Each))));

    /// <summary>Lays changes over a model. Objects in lists are changed one by one, in their order.</summary>
    private static SourceNode Merge(SourceNode model, SourceNode changes)
    {
        if (model.Members is { } old && changes.Members is { } next)
        {
            var merged = new OrderedDictionary<string, SourceNode>(old);
            foreach ((string name, SourceNode change) in next)
            {
                merged[name] = merged.TryGetValue(name, out SourceNode? before) ? Merge(before, change) : change;
            }
            return changes.With(merged);
        }
        if (model.Items is [{ Members: not null }, ..] items && changes.Items is { } others)
        {
            return changes.With([.. items.Select((item, i) => i < others.Count ? Merge(item, others[i]) : item), .. others.Skip(items.Count)]);
        }
        return changes;
    }

    private IEnumerable<Dictionary<string, SourceNode>> Combinations(SourceNode each)
    {
        IEnumerable<Dictionary<string, SourceNode>> all = [[]];
        foreach ((string name, SourceNode values) in each.Members ?? throw each.Mistake("'each' names its values: { \"name\": [...] }"))
        {
            SourceNode[] choices = ValuesOf(values);
            all = all.SelectMany(one => choices.Select(choice => new Dictionary<string, SourceNode>(one) { [name] = choice }));
        }
        return all;
    }

    /// <summary>A list of texts, a range such as "0..9", or the first members of a table's rows, of which one may be left out. Drivers who are variants have no families: they share what another one has.</summary>
    private SourceNode[] ValuesOf(SourceNode values)
    {
        if (values.Items is { } items)
        {
            return [.. items];
        }
        string name = values.Value as string ?? "";
        string[] words = name.Split(Except);
        if (tables.TryGetValue(words[0], out SourceNode? table))
        {
            SourceNode[] rows = [.. (table.Items ?? []).Where(row => row.Members?.ContainsKey(Variant) != true).Select(row => row.Members!.First(member => member.Key is not (Like or Each)).Value)];
            return words.Length == 1 ? rows
                : Array.Exists(rows, row => row.Value as string == words[1]) ? [.. rows.Where(row => row.Value as string != words[1])]
                : throw values.Mistake($"there is no '{words[1]}' in {words[0]} that could be left out");
        }
        string[] ends = name.Split("..");
        return ends.Length == 2 && int.TryParse(ends[0], out int first) && int.TryParse(ends[1], out int last)
            ? [.. Enumerable.Range(first, Math.Max(0, last - first + 1)).Select(n => values.With((double)n))]
            : throw values.Mistake("a list of values is wanted, a range such as \"0..9\", or the name of a table");
    }

    private static SourceNode Fill(SourceNode node, Dictionary<string, SourceNode> values, int index)
    {
        if (node.Members is { } members)
        {
            return SeriesAt(node, members, index)
                ?? node.With(new OrderedDictionary<string, SourceNode>(members.Select(member => KeyValuePair.Create(member.Key, Fill(member.Value, values, index)))));
        }
        if (node.Items is { } items)
        {
            return node.With([.. items.Select(item => Fill(item, values, index))]);
        }
        if (node.Value is string text && text.Contains('{', StringComparison.Ordinal))
        {
            string filled = values.Aggregate(text, (made, value) => made.Replace($"{{{value.Key}}}", Convert.ToString(value.Value.Value, CultureInfo.InvariantCulture), StringComparison.Ordinal));
            // a name that stands alone is still where it was written
            SourceNode place = values.GetValueOrDefault(text.Trim('{', '}')) ?? node;
            return double.TryParse(filled, CultureInfo.InvariantCulture, out double number) ? place.With(number) : place.With(filled);
        }
        return node;
    }

    /// <summary>The number that a series has reached, or null when the node is none.</summary>
    private static SourceNode? SeriesAt(SourceNode node, OrderedDictionary<string, SourceNode> members, int index)
    {
        if (members.Count != 2 || !members.TryGetValue("from", out SourceNode? from) || from.Value is not double start)
        {
            return null;
        }
        double? value = members.GetAt(1) is { Value.Value: double growth } second ? second.Key switch
        {
            "step" => start + (index * growth),
            "factor" => start * Math.Pow(growth, index),
            _ => null,
        } : null;
        return node.With(value ?? throw node.Mistake("a series has a 'from' and a 'step' or a 'factor'"), isComputed: true);
    }
}
