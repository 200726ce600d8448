using Corvane.Backend.Player;
using Corvane.Data.Progress;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Meta.Progress;

/// <summary>Lets the player see experience arrive: the shown amounts follow the true ones level by level, and each new level is announced.</summary>
public sealed class PlayerXPManager : ComponentSingleton<PlayerXPManager>
{
    private const float TimeToApplyXPDeltaInSeconds = 0.66f;

    /// <summary>What has not been shown to the end yet, the part that is being shown first.</summary>
    private readonly Queue<PlayerXPDeltaPacket> m_deltaPackets = new();
    private (int Level, int XP) m_lastKnown;
    private bool m_pendingCalculation;
    private float m_timer;

    /// <summary>One new level has been announced, and the next one follows its box.</summary>
    private bool m_isBetweenLevels;

    /// <summary>Comes with the old and the new level when the player has seen enough experience arrive for it.</summary>
    public static FastAction<int, int>? OnLevelUp { get; set; }

    /// <summary>Says whether the screen can show progress now. Without it, it always can.</summary>
    public static Func<bool>? CanTriggerXPGainOrLevelUp { get; set; }

    /// <summary>The level to show.</summary>
    public int VisibleLevel => m_deltaPackets.TryPeek(out PlayerXPDeltaPacket packet) ? packet.StartingLevelValue : Actual.Level;

    /// <summary>The experience within that level to show.</summary>
    public int VisibleXP => m_deltaPackets.TryPeek(out PlayerXPDeltaPacket packet)
        ? packet.StartingXPValue + (int)(packet.XPDelta * m_timer / TimeToApplyXPDeltaInSeconds)
        : Actual.XP;

    private static (int Level, int XP) Actual =>
        PlayerStateManager.Instance.OrNull()?.LocalPlayerState is { } player ? (Math.Max(1, player.GetResourceAmount(Resource.Level)), player.GetResourceAmount(Resource.XP)) : (1, 0);

    /// <summary>Whether a gain runs up at the moment.</summary>
    public bool IsRising => m_deltaPackets.Count > 0 && m_timer > 0;

    /// <summary>A new level is about to be announced, the first one or the next.</summary>
    public bool IsLevelComing => m_isBetweenLevels || (VisibleLevel < Actual.Level && CanTriggerXPGainOrLevelUp?.Invoke() != false);

    protected override void Awake()
    {
        base.Awake();
        ResourceStateDictionary.OnXPOrLevelChanging += OnXPOrLevelChanging;
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
    }

    protected override void OnDestroy()
    {
        ResourceStateDictionary.OnXPOrLevelChanging -= OnXPOrLevelChanging;
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    protected override void Update()
    {
        if (m_deltaPackets.Count == 0 || CanTriggerXPGainOrLevelUp?.Invoke() == false)
        {
            return;
        }
        m_timer += Time.UnscaledDelta;
        if (m_timer >= TimeToApplyXPDeltaInSeconds)
        {
            m_timer = 0;
            PlayerXPDeltaPacket shown = m_deltaPackets.Dequeue();
            m_isBetweenLevels = shown.LevelDelta > 0 && m_deltaPackets.TryPeek(out PlayerXPDeltaPacket next) && next.LevelDelta > 0;
            if (shown.LevelDelta > 0)
            {
                OnLevelUp.Invoke(shown.StartingLevelValue, shown.StartingLevelValue + shown.LevelDelta);
            }
        }
    }

    private void OnXPOrLevelChanging(IReadOnlyList<StateServerApi.Resource> changes, UpdateOperations operation)
    {
        if (m_deltaPackets.Count == 0 && !m_pendingCalculation)
        {
            m_lastKnown = Actual;
        }
        m_pendingCalculation = true;
    }

    private void Event_PlayerStateIngestUpdateComplete()
    {
        if (m_pendingCalculation)
        {
            m_pendingCalculation = false;
            QueueSteps(Actual);
        }
    }

    /// <summary>Divides the way to the new amounts into levels, as far as there are any. What was taken from the player is taken at once.</summary>
    private void QueueSteps((int Level, int XP) target)
    {
        (int level, int experience) = m_lastKnown;
        m_lastKnown = target;
        if (target.CompareTo((level, experience)) < 0)
        {
            m_deltaPackets.Clear();
            (m_timer, m_isBetweenLevels) = (0, false);
            return;
        }
        if (m_deltaPackets.TryPeek(out PlayerXPDeltaPacket unseen))
        {
            (level, experience, m_timer) = (unseen.StartingLevelValue, unseen.StartingXPValue, 0);      // what several races have brought runs up as one
            m_deltaPackets.Clear();
        }
        for (; level < target.Level && PlayerLevelDefinition.Get(level) is { } step; level++, experience = 0)
        {
            m_deltaPackets.Enqueue(new PlayerXPDeltaPacket(level, experience, 1, Math.Max(0, step.RequiredXPToLevelUp - experience)));
        }
        if (level < target.Level)
        {
            m_deltaPackets.Enqueue(new PlayerXPDeltaPacket(level, experience, target.Level - level, 0));
            (level, experience) = (target.Level, 0);
        }
        if (target.XP > experience)
        {
            m_deltaPackets.Enqueue(new PlayerXPDeltaPacket(level, experience, 0, target.XP - experience));
        }
    }
}
