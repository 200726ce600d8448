namespace Quillon.Tests;

public class StackableDataTests
{
    [Theory]
    [InlineData(RetrievalOperation.Base, 1, 1, 1)]
    [InlineData(RetrievalOperation.Latest, 4, 2, 3)]
    [InlineData(RetrievalOperation.Addition, 7, 3, 4)]
    [InlineData(RetrievalOperation.Multiply, 8, 2, 3)]
    public void Layers_make_one_value(RetrievalOperation operation, int all, int withoutNewest, int afterwards)
    {
        var data = new StackableData();
        var changes = new List<int>();
        data.SetBaseValue(7, 1, operation);
        StackableDataHandle middle = data.AddOverride(7, 2), newest = data.AddOverride(7, 4);
        data.OnDataUpdated += changes.Add;
        Assert.Equal((all, false), (data.Get<int>(7), data.TryGet(7, out bool _)));
        data.AddOverride(newest, 7, true);
        Assert.Equal((withoutNewest, 1), (data.Get<int>(7), data.GetStack<bool>(7).Count));
        data.RemoveOverrides(newest);
        Assert.Equal(withoutNewest, data.Get<int>(7));
        data.AddOverride(middle, 7, 3);
        Assert.Equal(afterwards, data.Get<int>(7));
        Assert.Equal([7, 7, 7], changes);
        Assert.Equal(5, data.Get(8, defaultOutput: 5));
    }

    [Fact]
    public void Readers_may_do_with_what_was_worked_out_before()
    {
        var data = new StackableData();
        data.SetRetrievalOperation(3, RetrievalOperation.LogicalAnd, defaultValue: true);
        Assert.True(data.Get<bool>(3, updateCacheIfDirty: false));
        Assert.False(data.TryGet(3, out bool _));
        StackableDataHandle layer = data.AddOverride(3, true);
        data.AddOverride(3, false);
        Assert.False(data.Get<bool>(3));
        data.ClearOverrides(layer);
        Assert.Equal((true, false), (data.TryGet(3, out bool value, updateCacheIfDirty: false), value));
        Assert.False(data.TryGetOverrides(layer, 3, out bool _));
    }

    [Fact]
    public void A_type_that_nobody_can_combine_is_refused_when_it_is_read()
    {
        var data = new StackableData();
        data.SetRetrievalOperation<string>(1, RetrievalOperation.Addition);
        data.AddOverride(1, "a");
        Assert.Contains("No addition operation available for type: System.String", Assert.Throws<NotImplementedException>(() => data.Get<string>(1)).Message);
        StackableData.RegisterTypeOperations<string>(addition: (string value, ref ResultCarrier<string> result) =>
        {
            result.SetValue(result.Value + value);
            return OperationAction.Continue;
        });
        data.AddOverride(1, "b");
        Assert.Equal("ba", data.Get<string>(1));
    }
}
