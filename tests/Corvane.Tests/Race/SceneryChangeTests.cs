using Corvane.Race.Presentation;

namespace Corvane.Tests;

/// <summary>Places that change while one looks at them.</summary>
public sealed class SceneryChangeTests
{
    [Theory]
    [InlineData("#FF0000", "#0000FF", "#00FF00")]
    [InlineData("#FFFFFF", "#000000", "#808080")]
    [InlineData("#3366CC", "#3366CC", "#3366CC")]
    [InlineData("#CC3366", "#CC3366", "#CC3366")]
    public void Colours_change_by_way_of_the_hues_between(string from, string to, string middle)
    {
        (Vector4 start, Vector4 end) = (FogLerp.GetColourAsHSVVector4(Colour.Parse(from)), FogLerp.GetColourAsHSVVector4(Colour.Parse(to)));
        Assert.Equal(Colour.Parse(middle).ToRgba(), FogLerp.LerpHSVColour(start, end, 0.5f).ToRgba());
    }

    [Fact]
    public void What_belongs_to_a_past_season_is_not_seen()
    {
        using var game = new InputRig();
        Transform decoration = Scenes.Load("s_kit_race", LoadMode.Additive).Roots[0].Transform.Find("until long ago")!;
        game.Frames(2);
        Assert.False(decoration.SceneObject.ActiveSelf);
    }
}
