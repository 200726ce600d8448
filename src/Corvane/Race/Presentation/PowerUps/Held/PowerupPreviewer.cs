using System.Collections;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>
/// Shows at the player's kart what it holds: a spinning box while the race server decides, a parcel when a team-mate gives something
/// away, then a small model for each use, which charges when it is fired and goes off.
/// </summary>
public sealed class PowerupPreviewer : Component
{
    private readonly float m_minDisplayTime = 0.5f;
    private readonly SceneObject m_pendingPowerupRoot = null!;
    private readonly ClipPlayer m_giftingPowerupRoot = null!;
    private readonly Scaler m_pendingPowerupScaler = null!;
    private readonly SceneObject[] m_powerupRoot2Slots = [];
    private readonly SceneObject[] m_powerupRoot3Slots = [];
    private readonly SceneObject? m_powerupParentTemplate;
    private readonly string m_chargeActivatedAnimName = "";
    private readonly string m_chargeLoopAnimName = "";
    private readonly ParticleSystem? m_chargePfxTemplate;
    private readonly ParticleSystem? m_expirePfxTemplate;
    private readonly AudioSource m_audioSource = null!;
    private readonly AudioClip? m_beginPreviewClip;
    private readonly AudioClip? m_loopingPreviewClip;
    private readonly AudioClip? m_powerupShown;
    private readonly AudioClip? m_beginGiftingClip;
    private readonly AudioClip? m_loopingGiftingClip;
    private readonly string m_giftingAnimationStart = "";
    private readonly string m_giftingAnimationEnd = "";
    private readonly float m_giftRevealDelaySeconds;
    private readonly float m_secondaryGiftRevealDelaySeconds = 0.3f;
    private readonly ParticleSystem?[] m_chargePfx = new ParticleSystem?[GlimletPreview.MaxGlimletSlotCount];
    private readonly ParticleSystem?[] m_expirePfx = new ParticleSystem?[GlimletPreview.MaxGlimletSlotCount];
    private readonly Dictionary<Glimlet, GlimletPreview> m_powerupPreviewDictionary = [];

    /// <summary>When the parcel has opened, and when it is gone.</summary>
    private double? m_giftOpensAt;
    private double? m_giftVanishesAt;
    private Routine? m_giftingRootActivationRoutine;

    /// <summary>The sound that begins when the one before it has ended.</summary>
    private (AudioClip Clip, bool IsLoop)? m_nextSound;

    /// <summary>The time of the race clock at which what charges goes off.</summary>
    private long? m_goesOffAt;
    private bool m_isHidingPending;
    private SceneObject[] m_powerupParent2Slots = [];
    private SceneObject[] m_powerupParent3Slots = [];
    private GlimletPreview? m_lastGlimletPreview;
    private PreviewerState m_previewerState;
    private float m_timer;
    private int m_count;

    private enum PreviewerState { None, Pending, Selecting, Selected }

    /// <summary>A gift for the first slot is being unwrapped.</summary>
    public bool IsGifting => m_giftingPowerupRoot.SceneObject.ActiveSelf && m_previewerState == PreviewerState.Selecting;

    public bool IsSecondaryGifting { get; private set; }

    public bool IsReadyToDeploy => m_previewerState == PreviewerState.Selected && !IsGifting;

    private static long RaceTime => RaceScene.Session.FixedServerTimeMilliseconds;

    /// <summary>The race server decides what there is in the box.</summary>
    public void SetPending()
    {
        (m_previewerState, m_timer) = (PreviewerState.Pending, 0);
        m_pendingPowerupRoot.SetActive(true);
        m_pendingPowerupScaler.Activate(reverse: false);
        PlayAudio(m_beginPreviewClip, endCurrent: true, looped: false);
        PlayAudio(m_loopingPreviewClip, endCurrent: false, looped: true);
    }

    /// <summary>A team-mate gives something away, for the first or the second slot.</summary>
    public void SetGifting(bool secondary)
    {
        m_giftVanishesAt = null;
        PlayAudio(m_beginGiftingClip, endCurrent: true, looped: false);
        m_giftingPowerupRoot.SceneObject.SetActive(true);
        m_giftingPowerupRoot.Play(m_giftingAnimationStart);
        m_timer = 0;
        if (secondary)
        {
            Restart(ref m_giftingRootActivationRoutine, RevealSecondaryGift());
        }
        else
        {
            m_previewerState = PreviewerState.Pending;
            PlayAudio(m_loopingGiftingClip, endCurrent: false, looped: true);
        }
    }

    /// <summary>Shows so many uses of a power-up, at once or after a moment of suspense.</summary>
    public void SetSelected(Glimlet powerup, int count, bool instant)
    {
        m_count = Math.Min(count, GlimletPreview.MaxGlimletSlotCount);
        GlimletPreview preview = PreviewOf(powerup);
        if (m_lastGlimletPreview != preview)
        {
            m_lastGlimletPreview?.Reset(0, [], [], []);
        }
        m_lastGlimletPreview = preview;
        m_goesOffAt = null;                                // what is charging still belongs to the last one
        SceneObject[] anchors = m_count == m_powerupParent2Slots.Length ? m_powerupParent2Slots : m_powerupParent3Slots;
        for (int i = 0; i < m_count; i++)
        {
            PlaceEffect(ref m_chargePfx[i], m_chargePfxTemplate, anchors[i]);
            PlaceEffect(ref m_expirePfx[i], m_expirePfxTemplate, anchors[i]);
        }
        preview.Reset(m_count, anchors, m_chargePfx, m_expirePfx);
        if (instant)
        {
            m_previewerState = PreviewerState.Selected;
            HidePending();
        }
        else
        {
            m_previewerState = PreviewerState.Selecting;
        }
    }

    /// <summary>So many uses are left after one was fired, which goes off at a time of the race clock; below 0 while that is not known.</summary>
    public void SetRemaining(int remaining, long triggerTime)
    {
        if (m_previewerState == PreviewerState.Selecting)
        {
            HidePending();
        }
        if (remaining == 0)
        {
            m_previewerState = PreviewerState.None;
        }
        m_count = remaining = Math.Max(remaining, 0);          // it is below 0 while the next power-up is on its way
        if (m_lastGlimletPreview is not { } preview)
        {
            return;
        }
        bool isOver = triggerTime >= 0 && triggerTime < RaceTime;
        if (isOver)
        {
            preview.SetActive(remaining);
            return;
        }
        preview.SetCharging(remaining);
        m_goesOffAt = triggerTime >= 0 ? triggerTime : m_goesOffAt;
    }

    public void Clear()
    {
        m_count = 0;
        HideComplete();
    }

    protected override void Awake()
    {
        m_pendingPowerupRoot.SetActive(false);
        m_giftingPowerupRoot.SceneObject.SetActive(false);
        m_pendingPowerupScaler.ScaleComplete += OnPendingScaled;
        m_powerupParent2Slots = MakeHolders(m_powerupRoot2Slots);
        m_powerupParent3Slots = MakeHolders(m_powerupRoot3Slots);
    }

    protected override void Update()
    {
        if (m_nextSound is var (clip, isLoop) && !m_audioSource.IsPlaying)
        {
            PlayAudio(clip, endCurrent: true, isLoop);
        }
        if (Time.Now >= m_giftOpensAt)
        {
            HideComplete();
        }
        if (Time.Now >= m_giftVanishesAt)
        {
            m_giftVanishesAt = null;
            m_giftingPowerupRoot.SceneObject.SetActive(false);
        }
        if (RaceTime >= m_goesOffAt)
        {
            m_goesOffAt = null;
            m_lastGlimletPreview?.SetActive(m_count);
        }
        if (m_previewerState == PreviewerState.None)
        {
            return;
        }
        m_timer += Time.Delta;
        if (m_previewerState == PreviewerState.Selecting && m_timer > m_minDisplayTime)
        {
            m_previewerState = PreviewerState.Selected;
            HidePending();
        }
    }

    /// <summary>While the race loads: what is in the player's boxes is mostly the player's own choice.</summary>
    protected override void Start()
    {
        foreach (GlimletManager.CachedGlimletSlot slot in GlimletManager.Instance.OrNull()?.GetActiveCachedGlimletSlots() ?? [])
        {
            if (slot.Glimlet != 0)
            {
                PreviewOf(slot.Glimlet).Prepare();
            }
        }
    }

    private GlimletPreview PreviewOf(Glimlet powerup)
    {
        if (!m_powerupPreviewDictionary.TryGetValue(powerup, out GlimletPreview? preview))
        {
            m_powerupPreviewDictionary[powerup] = preview = new GlimletPreview(powerup, m_chargeActivatedAnimName, m_chargeLoopAnimName);
        }
        return preview;
    }

    private static void PlaceEffect(ref ParticleSystem? effect, ParticleSystem? template, SceneObject anchor)
    {
        if (template != null)
        {
            effect = effect.OrNull() ?? Instantiate(template);
            effect.Transform.SetParent(anchor.Transform, keepWorld: false);
        }
    }

    private SceneObject[] MakeHolders(SceneObject[] anchors) =>
        m_powerupParentTemplate == null ? anchors : [.. anchors.Select(anchor => Instantiate(m_powerupParentTemplate, anchor.Transform))];

    /// <summary>Plays a sound now, or as soon as the one before it has ended.</summary>
    private void PlayAudio(AudioClip? clip, bool endCurrent, bool looped)
    {
        if (clip == null)
        {
            return;
        }
        m_nextSound = !endCurrent && m_audioSource.IsPlaying ? (clip, looped) : null;
        if (m_nextSound is not null)
        {
            return;
        }
        m_audioSource.Stop();
        (m_audioSource.Loop, m_audioSource.Clip) = (looped, clip);
        m_audioSource.Play();
    }

    private void HidePending()
    {
        if (m_giftingPowerupRoot.SceneObject.ActiveSelf)
        {
            m_giftingPowerupRoot.Play(m_giftingAnimationEnd);
            m_previewerState = PreviewerState.Selected;
            m_giftOpensAt = Time.Now + m_giftRevealDelaySeconds;
        }
        else if (m_pendingPowerupRoot.ActiveSelf)
        {
            m_isHidingPending = true;
            m_pendingPowerupScaler.Activate(reverse: true);
        }
        else
        {
            HideComplete();
        }
    }

    private void OnPendingScaled()
    {
        if (m_isHidingPending)
        {
            HideComplete();
        }
    }

    private void HideComplete()
    {
        m_lastGlimletPreview?.SetActive(m_previewerState == PreviewerState.Selected ? m_count : 0);
        (m_isHidingPending, m_giftOpensAt) = (false, null);
        if (m_giftingPowerupRoot.SceneObject.ActiveSelf && !IsSecondaryGifting)
        {
            StopRoutine(m_giftingRootActivationRoutine);
            m_giftVanishesAt = Time.Now + m_giftingPowerupRoot[m_giftingAnimationEnd].Clip.Length - m_giftRevealDelaySeconds;
        }
        m_pendingPowerupRoot.SetActive(false);
        if (m_previewerState == PreviewerState.Selected)
        {
            PlayAudio(m_powerupShown, endCurrent: true, looped: false);
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupAwarded);
        }
        else
        {
            m_audioSource.Stop();
        }
    }

    private void Restart(ref Routine? routine, IEnumerator steps)
    {
        StopRoutine(routine);
        routine = StartRoutine(steps);
    }

    private IEnumerator RevealSecondaryGift()
    {
        IsSecondaryGifting = true;
        yield return new WaitForSeconds(m_secondaryGiftRevealDelaySeconds);
        IsSecondaryGifting = false;
        PlayAudio(m_powerupShown, endCurrent: true, looped: false);
        m_giftingPowerupRoot.Play(m_giftingAnimationEnd);
        if (m_previewerState == PreviewerState.Selected)
        {
            QXEventDispatch.GenerateEvent(EventNames.OnPlayerPowerupAwarded);
        }
        yield return new WaitForSeconds(m_giftingPowerupRoot[m_giftingAnimationEnd].Clip.Length);
        m_giftingPowerupRoot.SceneObject.SetActive(false);
    }
}
