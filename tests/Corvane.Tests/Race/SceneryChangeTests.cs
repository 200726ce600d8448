using Corvane.Race.Presentation;
using Corvane.Race.Track;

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

    /// <summary>Round and round or there and back, it comes by all its stops again, never jumps, and does not swing round in half a second.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ride_comes_by_all_its_stops_again(bool returns)
    {
        using var race = new RaceRunner();
        Vector3[] stops = [new(0, 2, 0), new(40, 4, 10), new(50, 3, 60), new(0, 2, 50)];
        Traveller.Send(new Ride("gull", 2, 20, returns, 0, []), stops, new SceneObject("land").Transform);
        race.Frames(1);
        Transform traveller = Scenes.FindComponent<Traveller>()!.Transform;
        Queue<Vector3> headings = new();
        for (int round = 0; round < 2; round++)
        {
            foreach (Vector3 stop in stops)
            {
                Vector3 before = traveller.Position;
                Assert.True(race.RunUntil(() =>
                {
                    Assert.InRange(Vector3.Distance(before, traveller.Position), 0, 0.5f);
                    before = traveller.Position;
                    headings.Enqueue(traveller.Forward);
                    Assert.InRange(Vector3.Dot(headings.Count > 30 ? headings.Dequeue() : traveller.Forward, traveller.Forward), MathF.Cos(75 * MathF.PI / 180), 1.001f);
                    return Vector3.Distance(stop, before) < 0.5f;
                }, 20), $"round {round}: it never comes by {stop}");
            }
        }
        Assert.Empty(race.Problems);
    }
}
