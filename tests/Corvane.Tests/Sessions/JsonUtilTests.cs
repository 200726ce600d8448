using Corvane.Race.Net;

namespace Corvane.Tests.Sessions;

public class JsonUtilTests
{
    [Fact]
    public void Values_are_read_as_their_kind_or_refused()
    {
        var json = new Dictionary<string, object?> { ["long"] = 5L, ["big"] = 1L << 31, ["int"] = 7, ["float"] = 7f, ["gap"] = new List<object?> { 1, null, 3 } };
        JsonUtil.putBytes(json, "bytes", [1, 2, 255]);
        Assert.Equal((5, 7f, 0), (JsonUtil.getInt32(json, "long"), JsonUtil.getFloat(json, "int"), JsonUtil.getInt32(json, "absent")));
        Assert.Equal([1, 2, 255], JsonUtil.getBytes(json, "bytes"));
        Assert.Throws<OverflowException>(() => JsonUtil.getInt32(json, "big"));
        Assert.Throws<InvalidCastException>(() => JsonUtil.getInt32(json, "float"));
        Assert.Throws<InvalidCastException>(() => JsonUtil.getInt32Array(json, "gap"));
    }
}
