using Corvane.Data;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows how many rings the player has, whether some were just lost or no more fit, and how fast the racer is.</summary>
public sealed class RingBoostBar : ComponentSingleton<RingBoostBar>
{
    /// <summary>Seconds from one figure of the speed to the next: tenths that change in each frame cannot be read.</summary>
    private const double VelocityPause = 0.1;

    private readonly float m_ringLossDuration = 1;
    private readonly Text m_ringAmountText = null!;
    private readonly Text m_velocityText = null!;
    private readonly RectTransform m_fill = null!;
    private readonly TextPalette? m_defaultPalette;
    private readonly TextPalette? m_maxBoostPalette;
    private readonly TextPalette? m_ringLossPalette;
    private readonly Image[] m_ringBoostBackground = [];
    private readonly Colour m_defaultColor = new(0, 0, 1);
    private readonly Colour m_maxBoostColor = Colour.White;
    private readonly Colour m_ringLossColor = new(1, 0, 0);

    /// <summary>Lets as many rings fall out of the bar as the player has lost.</summary>
    private readonly MovingParticleEffect? m_ringLossParticles;
    private readonly Transform? m_lostRingsFallTo;
    private readonly WhirlwindEffect? m_whirlwindEffect;
    private readonly EngineEvent m_onGainMaxBoost = new();
    private readonly EngineEvent m_onLoseMaxBoost = new();
    private readonly EngineEvent m_onEnterRingLossState = new();
    private readonly EngineEvent m_onExitRingLossState = new();
    private readonly EngineEvent<int> m_onRingsGained = new();
    private readonly EngineEvent<int> m_onRingsLost = new();
    private readonly EngineEvent<int> m_onMaxRepeated = new();
    private readonly EngineEvent<int> m_onMinRepeated = new();
    private StateMachine<RingBoostBarState> m_stateMachine = null!;
    private double m_nextVelocity;
    private int m_ringsRequiredForMax;
    private int m_currentRings;

    public int RingCount => m_currentRings;

    /// <summary>How fast the racer is, as players read it.</summary>
    public string VelocityString => m_velocityText.Content;

    /// <summary>Null once the race is over: the bar goes after it.</summary>
    private static RunData? Run => SessionManager.CurrentSession?.CurrentRunData;

    /// <summary>Gives the player rings that a rival had taken.</summary>
    public void ActivateWhirlwind(int rings)
    {
        if (m_whirlwindEffect.OrNull() is { } whirlwind)
        {
            whirlwind.ActivateWhirlwind(rings);
        }
        else
        {
            Run?.AddRings(rings);
        }
    }

    /// <summary>Gives the player rings that an enemy had.</summary>
    public void ActivateGainEnemyRings(int rings)
    {
        if (rings > 0)
        {
            RaceScene.Player?.ActivateEffect(CharacterEffectType.CharacterRingPickup, true);
            Run?.AddRings(rings);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        m_stateMachine = new StateMachine<RingBoostBarState>(this);
    }

    protected override void OnEnable()
    {
        if (Run is { } run)
        {
            run.OnRunRingsValueChanged += RunRingsValueChanged;
            RunRingsValueChanged(run.RingCount);
        }
    }

    protected override void OnDisable()
    {
        if (Run is { } run)
        {
            run.OnRunRingsValueChanged -= RunRingsValueChanged;
        }
    }

    protected override void Start()
    {
        m_stateMachine.SetState(RingBoostBarState.Default, retriggerIfSame: true);
        m_stateMachine.UpdateStateChanges(forceStateChange: true);
    }

    protected override void Update()
    {
        m_stateMachine.UpdateStateChanges();
        m_stateMachine.Update(Time.Delta);
        if (Time.Now >= m_nextVelocity)
        {
            m_nextVelocity = Time.Now + VelocityPause;
            WriteVelocityString();
        }
    }

    /// <summary>Tenths are cut, not rounded, and written without a new string each time.</summary>
    private void WriteVelocityString()
    {
        float speed = RaceScene.Player?.CurrentSpeed ?? 0;
        int tenths = (int)(speed * GameDefinitionsLoader.RaceSettings.Settings.UiSpeedMultiplier * 10);
        m_velocityText.Write($"{tenths / 10}.{tenths % 10}");
    }

    private void RunRingsValueChanged(int count)
    {
        m_ringsRequiredForMax = Run!.RingCapacity;
        int change = count - m_currentRings;
        if (change == 0)
        {
            (count == 0 ? m_onMinRepeated : count == m_ringsRequiredForMax ? m_onMaxRepeated : null)?.Invoke(0);
        }
        else if (change > 0)
        {
            m_onRingsGained.Invoke(change);
            if (count >= m_ringsRequiredForMax)
            {
                m_stateMachine.SetState(RingBoostBarState.MaxBoost);
            }
        }
        else
        {
            m_onRingsLost.Invoke(-change);
            if (m_ringLossParticles.OrNull() is { } rings && m_lostRingsFallTo.OrNull() is { } below)
            {
                rings.Initialize(m_ringAmountText.Transform.Position, below.Position, duration: 0, onComplete: null, -change);
            }
            m_stateMachine.SetState(RingBoostBarState.LosingRings, retriggerIfSame: true);
        }
        m_currentRings = count;
        ShowCount();
    }

    private void ShowCount()
    {
        if (m_currentRings == m_ringsRequiredForMax)
        {
            m_ringAmountText.Content = StringTable.GetString(Strings.LABEL_RING_COUNTER_MAXED);
        }
        else
        {
            m_ringAmountText.Write($"{m_currentRings}");
        }
        m_fill.AnchorMax = new Vector2(m_ringsRequiredForMax > 0 ? (float)m_currentRings / m_ringsRequiredForMax : 0, 1);
    }

    private void SetLook(TextPalette? palette, Colour background)
    {
        palette.OrNull()?.ApplyToText(m_ringAmountText, TextPalette.Parameters.All);
        foreach (Image image in m_ringBoostBackground)
        {
            image.Colour = background;
        }
    }

    private void Enter_Default() => SetLook(m_defaultPalette, m_defaultColor);

    private void Enter_LosingRings()
    {
        SetLook(m_ringLossPalette, m_ringLossColor);
        m_onEnterRingLossState.Invoke();
    }

    private void Update_LosingRings()
    {
        if (m_stateMachine.getTimeInState > m_ringLossDuration)
        {
            m_stateMachine.SetState(m_currentRings < m_ringsRequiredForMax ? RingBoostBarState.Default : RingBoostBarState.MaxBoost);
        }
    }

    private void Exit_LosingRings() => m_onExitRingLossState.Invoke();

    private void Enter_MaxBoost()
    {
        SetLook(m_maxBoostPalette, m_maxBoostColor);
        m_onGainMaxBoost.Invoke();
    }

    private void Exit_MaxBoost() => m_onLoseMaxBoost.Invoke();
}
