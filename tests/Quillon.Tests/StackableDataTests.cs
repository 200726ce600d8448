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
        data.SetRetrievalOperation(7, operation);
        data.SetBaseValue(7, 1);
        StackableDataHandle middle = data.AddOverride(7, 2), newest = data.AddOverride(7, 4);
        data.AddOverride(newest, 7, true);
        data.OnDataUpdated += changes.Add;
        Assert.Equal((all, true), (data.Get<int>(7), data.GetStack<bool>(7)[0]));
        data.RemoveOverrides(newest);
        Assert.Equal(withoutNewest, data.Get<int>(7));
        data.AddOverride(middle, 7, 3);
        Assert.Equal(afterwards, data.Get<int>(7));
        Assert.Equal([7, 7], changes);
        Assert.Equal(5, data.Get(8, 5));
    }
}
