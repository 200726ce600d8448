using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Processors;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input;

/// <summary>The game's input monitor: keys, axes, pointer, touches and swipes, read as the binding sets in force say.</summary>
public sealed class InputMonitor : BaseInputMonitor
{
    /// <summary>The number under which input assets know the platform that we run on.</summary>
    public const int RunningPlatform = 1;

    private readonly InputTouch m_touch = new();
    private readonly InputSwipe m_swipe = new();
    private readonly InputTilt m_tilt = new();
    private readonly InputButton m_button = new();
    private readonly InputAxis m_axis = new();
    private readonly InputPointer m_pointer = new();
    private readonly InputVectorised m_vectorisedGameInput = new();

    private readonly ActiveGameInputBindings m_inputBinding = null!;
    private readonly int[] m_activePlatforms = [];
    private readonly KeyCodeGlyphMap? m_glyphMapButtonSupplier;
    private readonly StringGlyphMap? m_glyphMapAxisSupplier;
    private DirectionGlyphMap? m_glyphMapSwipeSupplier;
    private readonly FixedBindingsGlyphMap? m_glyphMapFixedSupplier;
    private GameInputGlyphMap? m_glyphMapGameInputSupplier;

    private ControlMap? m_controlMap;
    private GlyphLookupSystem? m_glyphs;
    private bool m_paused;

    public SourceProvider SourceProvider { get; } = new();

    public ActiveGameInputBindings CurrentBindings => m_inputBinding;

    /// <summary>How many fingers were on the screen at the last reading.</summary>
    public int TouchCount => m_touch.TouchCount;

    private bool IsActiveOnPlatform => m_activePlatforms.Contains(RunningPlatform);

    public override void Initialise(BaseControllerProvider? controllerProvider, ControlMap controlMap, GlyphLookupSystem glyphs)
    {
        if (IsActiveOnPlatform)
        {
            m_controlMap = controlMap;
            controlMap.InitialiseStackableData();
            controlMap.Initialise(m_axis);
            controlMap.Initialise(m_button);
            controlMap.Initialise(m_swipe, m_touch, m_pointer);
            controlMap.Initialise(m_vectorisedGameInput);
        }
        m_glyphs = glyphs;
        m_inputBinding.Initialise(controllerProvider);
        InitialiseInputProcessors(m_inputBinding.CurrentInputBindings);
        m_inputBinding.OnCurrentInputBindingsUpdate += RestartInputProcessors;
    }

    public override void Shutdown()
    {
        if (m_glyphs is null)
        {
            return;
        }
        if (m_controlMap is { } map)
        {
            map.ShutdownStackableData();
            map.Shutdown(m_axis);
            map.Shutdown(m_button);
            map.Shutdown(m_vectorisedGameInput);
            map.Shutdown(m_swipe, m_touch, m_pointer);
        }
        m_inputBinding.OnCurrentInputBindingsUpdate -= RestartInputProcessors;
        ShutdownInputProcessors();
        m_inputBinding.Shutdown();
        (m_controlMap, m_glyphs) = (null, null);
    }

    /// <summary>The sign of a key or button; null for none.</summary>
    public Sprite? SignOf(KeyCode key, InputType device) =>
        key == KeyCode.None ? null : m_glyphMapButtonSupplier.OrNull()?.GetGlyph(key, device is InputType.Mouse ? InputType.Keyboard : device);

    /// <summary>Stops and resumes the reading of touches and swipes; keys, axes and pointer go on.</summary>
    public void SetPaused(bool paused) => m_paused = paused;

    /// <remarks>The order settles which device wins when several do the same in one frame.</remarks>
    public override void Update()
    {
        if (m_controlMap is { } map)
        {
            map.ClearFrameInputs();
        }
        m_button.Update();
        m_axis.Update();
        m_pointer.Update();
        m_vectorisedGameInput.Update();
        if (!m_paused)
        {
            m_touch.Update();
            m_swipe.Update();
            m_tilt.Update();
        }
    }

    public override void ApplicationFocus(bool focused)
    {
        if (focused && m_glyphs is not null)
        {
            RestartInputProcessors(m_inputBinding.CurrentInputBindings);
        }
    }

    private void RestartInputProcessors(List<GameInputBinding> bindings)
    {
        ShutdownInputProcessors();
        InitialiseInputProcessors(bindings);
    }

    private void InitialiseInputProcessors(List<GameInputBinding> bindings)
    {
        m_tilt.Initialise(SourceProvider.TouchSource);
        m_pointer.Initialise(SourceProvider.PointerSource, bindings);
        m_vectorisedGameInput.Initialise(bindings);
        var glyphs = new GeneratedGlyphMap();
        m_button.Initialise(glyphs, m_glyphMapButtonSupplier, SourceProvider.KeySource, bindings);
        m_axis.Initialise(glyphs, m_glyphMapAxisSupplier, SourceProvider.AxisSource, bindings);
        m_swipe.Initialise(glyphs, m_glyphMapSwipeSupplier, SourceProvider.TouchSource, bindings);
        m_touch.Initialise(glyphs, m_glyphMapFixedSupplier, SourceProvider.TouchSource, bindings);
        AddOnScreenGlyphs(glyphs);
        m_glyphs!.SetGameInputGlyphMap(glyphs);
    }

    private void ShutdownInputProcessors()
    {
        m_touch.Shutdown();
        m_swipe.Shutdown();
        m_tilt.Shutdown();
        m_pointer.Shutdown();
        m_button.Shutdown();
        m_axis.Shutdown();
        m_vectorisedGameInput.Shutdown();
    }

    private void AddOnScreenGlyphs(GeneratedGlyphMap glyphs)
    {
        foreach (BaseGlyphMap<GameInput>.MappedGlyphs mapped in m_glyphMapGameInputSupplier.OrNull()?.InputGlyphs ?? [])
        {
            foreach (BaseGlyphMap<GameInput>.KeyGlyph glyph in mapped.Glyphs)
            {
                glyphs.Add(glyph.Key, mapped.InputType, glyph.Glyph);
            }
        }
    }
}
