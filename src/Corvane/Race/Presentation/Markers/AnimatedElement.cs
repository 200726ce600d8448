namespace Corvane.Race.Presentation;

/// <summary>A picture of a marker, and how it moves in each of the marker's states.</summary>
public sealed class AnimatedElement
{
    private readonly Image m_image = null!;
    private readonly AnimatedParams m_inParams = new();
    private readonly AnimatedParams m_switchParams = new();
    private readonly AnimatedParams m_loopParams = new();
    private readonly AnimatedParams m_outParams = new();

    /// <summary>Shows the picture so many seconds after a state began; true once its movement there is over. The loop goes round for good.</summary>
    public bool Show(ViewTargetCompositeIndicator.State state, float time, Vector3 scale, Colour colour)
    {
        bool isLooping = state == ViewTargetCompositeIndicator.State.Loop;
        AnimatedParams way = state switch
        {
            ViewTargetCompositeIndicator.State.In => m_inParams,
            ViewTargetCompositeIndicator.State.Switch => m_switchParams,
            ViewTargetCompositeIndicator.State.Loop => m_loopParams,
            _ => m_outParams,
        };
        float coloured = Progress(time, way.m_colorDuration, isLooping), scaled = Progress(time, way.m_scaleDuration, isLooping);
        Colour shown = way.m_color.Evaluate(Maths.Clamp01(coloured));
        m_image.Colour = shown.WithAlpha(shown.A * colour.A);
        m_image.Transform.LocalScale = scale * way.m_scale.Evaluate(way.m_scale.LastTime * Maths.Clamp01(scaled));
        return !isLooping && (coloured + scaled) / 2 >= 1;
    }

    private static float Progress(float time, float duration, bool isLooping) => duration <= 0 ? 1 : (isLooping ? time % duration : time) / duration;

    /// <summary>Colour and size on the way through a state, each with its own seconds.</summary>
    public sealed class AnimatedParams
    {
        internal readonly Gradient m_color = new();
        internal readonly float m_colorDuration;
        internal readonly AnimationCurve m_scale = AnimationCurve.Constant(1);
        internal readonly float m_scaleDuration;
    }
}
