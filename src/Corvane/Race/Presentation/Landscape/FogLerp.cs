using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Lets the air of a place change while one is in it: its fog, and the light from around if wanted.</summary>
public sealed class FogLerp : Component
{
    /// <summary>Fog grows thicker without end; where it hides this much more than nothing, as a power of e, is called its end.</summary>
    private const float FullFog = 3;

    private readonly Colour m_targetFogColour = Colour.White;
    private readonly Colour m_targetSkyColour = Colour.White;
    private readonly Colour m_targetEquatorColour = Colour.White;
    private readonly Colour m_targetGroundColour = Colour.White;
    private readonly bool m_shouldTransitionAmbientLight;
    private readonly float m_targetFogStart = 60;
    private readonly float m_targetFogEnd = 1000;

    /// <summary>How much of the new colours is seen, over the seconds since the start.</summary>
    private readonly AnimationCurve m_transitionCurve = new(new Keyframe(0, 0), new Keyframe(2, 1));

    private Routine? m_transition;

    /// <summary>Hue, saturation and value, each from 0 to 1, and the alpha.</summary>
    public static Vector4 GetColourAsHSVVector4(Colour colour)
    {
        float most = Math.Max(colour.R, Math.Max(colour.G, colour.B)), range = most - Math.Min(colour.R, Math.Min(colour.G, colour.B));
        float hue = range == 0 ? 0
            : most == colour.R ? (colour.G - colour.B) / range
            : most == colour.G ? 2 + ((colour.B - colour.R) / range)
            : 4 + ((colour.R - colour.G) / range);
        return new Vector4((hue < 0 ? hue + 6 : hue) / 6, most == 0 ? 0 : range / most, most, colour.A);
    }

    /// <summary>A colour between two that are given as hue, saturation, value and alpha. The hue passes all those between, never over red.</summary>
    public static Colour LerpHSVColour(Vector4 start, Vector4 target, float blend)
    {
        var mixed = Vector4.Lerp(start, target, Maths.Clamp01(blend));
        return new Colour(Part(5), Part(3), Part(1), mixed.W);

        float Part(int corner)
        {
            float place = (corner + (mixed.X * 6)) % 6;
            return mixed.Z * (1 - (mixed.Y * Maths.Clamp01(Math.Min(place, 4 - place))));
        }
    }

    public void Action_StartTransition() => StartTransition();

    /// <summary>Goes from how the place looks now.</summary>
    public void StartTransition()
    {
        if (SceneRenderer.Current is { } picture)
        {
            SceneLight before = picture.Light;
            StopRoutine(m_transition);
            m_transition = StartRoutine(CurveSteps.Glide(
                m_transitionCurve.LastTime,
                share => picture.Light = Change(before, m_transitionCurve.Evaluate(share * m_transitionCurve.LastTime), share),
                () => picture.Light = Change(before, 1, 1),
                isGameTime: true));
        }
    }

    private static Vector3 Blend(Vector3 from, Colour to, float blend)
    {
        Colour mixed = LerpHSVColour(GetColourAsHSVVector4(new Colour(from.X, from.Y, from.Z)), GetColourAsHSVVector4(to), blend);
        return new Vector3(mixed.R, mixed.G, mixed.B);
    }

    /// <summary>Colours follow the curve, distances the time.</summary>
    private SceneLight Change(SceneLight before, float blend, float share)
    {
        float start = before.FogShape.Y, end = start + (FullFog / before.FogShape.X);
        (start, end) = (float.Lerp(start, m_targetFogStart, share), float.Lerp(end, m_targetFogEnd, share));
        SceneLight light = before with
        {
            Fog = Blend(before.Fog, m_targetFogColour, blend),
            FogTowardsSun = Blend(before.FogTowardsSun, m_targetFogColour, blend),
            FogShape = before.FogShape with { X = FullFog / Math.Max(end - start, 1), Y = start },
        };
        return !m_shouldTransitionAmbientLight ? light : light with
        {
            Sky = Blend(before.Sky, m_targetSkyColour, blend),
            Equator = Blend(before.Equator, m_targetEquatorColour, blend),
            Ground = Blend(before.Ground, m_targetGroundColour, blend),
        };
    }
}
