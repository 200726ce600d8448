/*
 * Checks curves, tweens, capsule overlap and cached number texts against values worked out by
 * hand. The curve tests step a runner or evaluator to just before, at and past the end of its
 * curve, where results are clamped or flagged.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Quillon;
using Quillon.Texts;
using Tarvo.Enums;

namespace Quillon.Tests;

public sealed class CurveTests
{
    /// <summary>
    /// The curve takes 2 seconds from 10 to 20, so 1 second gives 15, and a time before the start
    /// gives 10.
    /// </summary>
    [Theory]
    [InlineData(-1, 10)]
    [InlineData(1, 15)]
    [InlineData(2, 20)]
    public void EaseCurveGoesFromStartToEnd(float time, float value) => Assert.Equal(value, new EaseCurve(2, 10, 20).Evaluate(time));

    [Fact]
    public void ARunnerTellsOnceThatItPassedTheEnd()
    {
        var runner = new CurveRunner(AnimationCurve.Linear(0, 0, 1, 1));
        Assert.Equal(1, runner.EvaluateUsingPreviousTime());
        runner.Update(0.9f);
        // 0.9 + 0.2 passes the end at 1. FinishedThisFrame holds for this update alone, while
        // Finished stays.
        runner.Update(0.2f);
        Assert.True(runner.FinishedThisFrame && runner.Finished);
        runner.Update(0.2f);
        Assert.True(!runner.FinishedThisFrame && runner.Finished);
    }

    [Fact]
    public void AreasUnderCurves()
    {
        var flat = new CurveEvaluator(AnimationCurve.Linear(0, 2, 1, 2));
        // At a height of 2 the area is twice the time, and it stops growing at the end: time 7
        // still gives 2.
        Assert.Equal([0, 1, 2, 2], new[] { 0, 0.5f, 1, 7 }.Select(time => MathF.Round(flat.GetAreaUnderCurveAtTime(time), 4)));

        // what lies beyond the end counts with the standard value
        var runner = new CurveEvaluatorAndRunner(AnimationCurve.Linear(0, 2, 1, 2));
        runner.Reset(0.9f);
        runner.Update(0.2f);
        // The step runs from 0.9 to 1.1: 0.1 × 2 on the curve plus 0.1 × 5 beyond it makes 0.7.
        Assert.Equal(0.7f, runner.Evaluate(5), 3);

        var envelope = new ADSRCurveEvaluator(new ADSRCurve(0, 1, 1, 1, 1, 0.5f, 1));
        // The four stretches add 0.5 for the rise, 0.75 for the fall to 0.5, 0.5 for the hold and
        // 0.25 for the release.
        Assert.Equal([0.5f, 1.25f, 1.75f, 2], new[] { 1f, 2, 3, 9 }.Select(time => MathF.Round(envelope.GetAreaUnderCurveAtTime(time), 4)));
    }

    [Theory]
    [InlineData(Tweens.Method.BounceIn, 1, 1)]
    [InlineData(Tweens.Method.EaseInOut, 0.5f, 0.5f)]
    [InlineData(Tweens.Method.EaseIn, 2, 1)]
    [InlineData(Tweens.Method.Linear, -3, 0)]
    public void TweensKeepToTheirEnds(Tweens.Method method, float ratio, float value) => Assert.Equal(value, Tweens.Sample(method, ratio), 5);

    [Fact]
    public void CapsulesTouchWhereTheyOverlap()
    {
        CapsuleCollider a = new SceneObject("a", null).AddComponent<CapsuleCollider>(), b = new SceneObject("b", null).AddComponent<CapsuleCollider>();
        foreach (CapsuleCollider capsule in (CapsuleCollider[])[a, b])
        {
            (capsule.Direction, capsule.Height, capsule.Radius, capsule.Centre) = (1, 2, 0.5f, default);
        }
        var here = new LightweightTransform(default, Quaternion.Identity);
        Assert.True(ZKR_PhysicsUtilities.IsColliding(here, a, new LightweightTransform(new Vector3(0.8f, 0, 0), Quaternion.Identity), b, out _, out Vector3 out1));
        // The radii add up to 1 and the axes are 0.8 apart, so the first capsule must move 0.2
        // away from the second.
        Assert.Equal(-0.2f, out1.X, 4);
        // At a distance of exactly 1 they touch without overlapping, which doesn't count.
        Assert.False(ZKR_PhysicsUtilities.IsColliding(here, a, new LightweightTransform(new Vector3(1, 0, 0), Quaternion.Identity), b, out _, out _));
        // With both in one place there is no direction to push in, and the result must still be a
        // number.
        Assert.True(ZKR_PhysicsUtilities.IsColliding(here, a, here, b, out _, out Vector3 same) && float.IsFinite(same.X));
    }

    [Fact]
    public void NumbersAreFormattedOnceWhileTheyStay()
    {
        (CultureInfo before, CultureInfo.CurrentCulture) = (CultureInfo.CurrentCulture, CultureInfo.GetCultureInfo("de-DE"));
        try
        {
            var speed = new CachedPrecisionFloat(1);
            // The point stays a point under German settings. Infinity comes out as int.MinValue
            // tenths.
            Assert.Equal(["3.1", "0.7", "7.0", "-214748364.8"], new[] { 3.14f, 0.7f, 7, float.PositiveInfinity }.Select(speed.GetString));
            Assert.Same(speed.GetString(7), speed.GetString(7));
            var price = new CachedFormattedInt();
            // CachedFormattedInt groups digits as the culture does, while CachedStringFormatInt
            // writes {0:n0} without grouping.
            Assert.Equal(["12.345", "12345", "012345"], [price.GetString(12345), new CachedStringFormatInt("{0:n0}").GetString(12345), price.GetString("000000", 12345)]);
            Assert.Equal("1,5 km", new CachedStringFormatFloat("{0:F1} km").GetString(1.5f));
            var laps = new CachedStringFormatIntTwoArgs("{0}/{1}");
            // A change in either argument makes a new text.
            Assert.Equal(["1/3", "1/4"], [laps.GetString(1, 3), laps.GetString(1, 4)]);
        }
        finally
        {
            // The culture belongs to the thread, so it must go back even when an assertion fails.
            CultureInfo.CurrentCulture = before;
        }
    }
}
