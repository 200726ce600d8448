/*
 * Samples the easing functions at chosen times and at both ends, and checks the integral of one of
 * them.
 */
using Tarvo.Enums;

namespace Quillon.Tests;

public class EaseTests
{
    /// <summary>
    /// Quadratic curves run on beyond 0 to 1: 2 squared is 4, and OutQuad gives -1 × (2 + 1) = -3.
    /// The elastic one stops at 1.
    /// </summary>
    [Theory]
    [InlineData(Easing.InQuad, 2, 4)]
    [InlineData(Easing.OutQuad, -1, -3)]
    [InlineData(Easing.InOutQuintic, 0.75f, 0.984375f)]
    [InlineData(Easing.OutElastic, 1.2f, 1)]
    [InlineData(Easing.InOutElastic, 0.5f, 0.5f)]
    [InlineData(Easing.OutBounce, 0.8f, 0.94f)]
    [InlineData(Easing.OutSmallBounce, 0.8f, 0.96f)]
    [InlineData(Easing.InBack, 0.35f, -0.0926f)]
    [InlineData(Easing.InOutBack, 0.25f, -0.0996f)]
    [InlineData(Easing.NoEasing, 0.3f, 0.3f)]
    [InlineData((Easing)5, 0.3f, 0.3f)]
    public void Curves_run_as_their_names_say(Easing easing, float t, float value) => Assert.Equal(value, EaseUtilities.Ease(easing, t), 3);

    [Fact]
    public void Every_curve_begins_at_0_and_ends_at_1() => Assert.All(Enum.GetValues<Easing>(), easing =>
    {
        Assert.Equal(0, EaseUtilities.Ease(easing, 0), 4);
        Assert.Equal(1, EaseUtilities.Ease(easing, 1), 4);
    });

    /// <summary>
    /// The first half 2t² has the area 2t³ / 3, which is 1/12 at 0.5. The second formula must start
    /// from there, or the area would jump.
    /// </summary>
    [Fact]
    public void The_area_under_a_curve_goes_on_where_its_halves_meet() =>
        Assert.Equal([1 / 12f, 1 / 12f, 0.5f], new[] { 0.499999f, 0.5f, 1 }.Select(EaseUtilities.InOutQuadIntergral), (a, b) => Math.Abs(a - b) < 1e-5f);
}
