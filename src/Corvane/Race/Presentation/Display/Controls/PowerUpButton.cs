using Corvane.Input.Mapping;
using Corvane.Input.Settings;
using Corvane.Meta.Roster;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows the power-up that the player holds, and fires it.</summary>
public class PowerUpButton : Component
{
    private readonly QXButton? m_button;
    private readonly SceneObject m_emptySceneObject = null!;
    private readonly SceneObject m_pendingCollectSceneObject = null!;
    private readonly Image[] m_pendingCollectImages = [];
    private readonly SceneObject? m_giftingSceneObject;
    private readonly SceneObject? m_stealingSceneObject;
    private readonly SceneObject m_assignedSceneObject = null!;
    private readonly Pop m_assignedPop = null!;
    private readonly Image m_assignedImage = null!;
    private readonly Text m_assignedText = null!;
    private readonly SceneObject m_assignedCount = null!;
    private readonly Image m_goneImage = null!;
    private readonly QXPop m_gonePop = null!;
    private readonly float m_leftHandLandscapePadding;
    private readonly List<Glimlet> m_roulette = [];
    private Glimlet m_shown;
    private bool m_isPaused;

    /// <summary>While anybody listens, a press goes there in place of firing; the last answer says whether the button looks anew at what is held.</summary>
    public static event Func<bool>? ButtonOverride;

    /// <summary>What is held can be used once the last one of its kind has ended, and the race server is there.</summary>
    public Bindable<bool> MustWait { get; } = new();

    public bool CanInteract { get; private set; }

    protected static Character? Player => RaceScene.Player;

    public void SetButtonInteraction(bool interactable)
    {
        if (m_button != null)
        {
            m_button.Interactable = interactable;
        }
    }

    public virtual void Deactivate() => SetButtonInteraction(false);

    public virtual void Action_ButtonPressed() => TriggerPowerup();

    /// <summary>Shows what the player's racer holds or waits for.</summary>
    public virtual void RefreshContent()
    {
        if (Player is not { } player)
        {
            return;
        }
        PowerupUses held = player.Params.PrimaryPowerup;
        CanInteract = held.GlimletId != 0;
        bool isReady = CanInteract && held.SpawnCount > 0 && player.PowerupReadyToDeploy;
        SetButtonInteraction(isReady);
        if (isReady || !CanInteract || held.SpawnCount < 0)
        {
            Show(held, player is CharacterLocal { IsGifting: true });
        }
        else if (held.GlimletId != m_shown)
        {
            m_assignedSceneObject.SetActive(false);        // the next one has moved up, but is not to be seen yet
        }
    }

    protected override void OnEnable()
    {
        foreach (string name in (string[])["CharacterLoadingComplete", "OnPlayerPowerupAwarded", "OnPlayerPowerupGiftPending", "OnPlayerPowerupStealPending",
            "OnPlayerPowerupStolen", "OnPowerUpButtonPressed", "OnCharacterPowerupCollectPending", "OnGamePause", "OnGameUnpause"])
        {
            QXEventDispatch.RegisterInterest(name, this);
        }
        ControlMapping.Subscribe(GameInput.Fire, OnFire, InputTrigger.Down);
        RefreshContent();
    }

    protected override void OnDisable()
    {
        ControlMapping.Unsubscribe(GameInput.Fire, OnFire);
        QXEventDispatch.UnregisterAllInterests(this);
    }

    /// <summary>Players who want it have the button at the left edge.</summary>
    protected override void Start()
    {
        if (SettingsManager.Instance is { GlimletControlsInverted: true })
        {
            var button = (RectTransform)Transform;
            float place = m_leftHandLandscapePadding - button.AnchoredPosition.X;
            (button.AnchorMin, button.AnchorMax) = (button.AnchorMin with { X = 0 }, button.AnchorMax with { X = 0 });
            button.AnchoredPosition = button.AnchoredPosition with { X = place };
        }
    }

    protected override void Update() => MustWait.Value = Player is { } player && (RaceScene.Session.IsCutOff || WeaponManager.Instance.OrNull()?.MustWaitForLast(player) == true);

    /// <summary>Shows a slot: empty, waiting in one of four ways, or with something to fire.</summary>
    /// <param name="slot">What it holds; a count below zero says what it waits for.</param>
    /// <param name="isGifting">Whether a team-mate's gift is on its way.</param>
    protected void Show(PowerupUses slot, bool isGifting)
    {
        bool isCollecting = slot.SpawnCount == (int)GlimletStatus.PowerupCollectPending, isStealing = slot.SpawnCount == (int)GlimletStatus.PowerupStealPending;
        isGifting |= slot.SpawnCount is (int)GlimletStatus.PowerupGiftSentPending or (int)GlimletStatus.PowerupGiftReceivePending;
        bool isShifting = slot.SpawnCount == (int)GlimletStatus.PowerupShiftBuffering;
        bool isPending = isCollecting || isShifting || isGifting || isStealing, isAssigned = slot is { GlimletId: not 0, SpawnCount: >= 0 };
        if (isShifting)
        {
            m_roulette.Clear();
            m_roulette.Add(slot.GlimletId);                // what moves up is no surprise
            ShowRoulette();
        }
        else if (isCollecting && !m_pendingCollectSceneObject.ActiveSelf)
        {
            FillRoulette();
        }
        m_emptySceneObject.SetActive(!isAssigned && !isPending);
        m_pendingCollectSceneObject.SetActive(isCollecting || isShifting);
        m_giftingSceneObject.OrNull()?.SetActive(isGifting);
        m_stealingSceneObject.OrNull()?.SetActive(isStealing);
        m_assignedSceneObject.SetActive(isAssigned);
        if (isAssigned)
        {
            ShowAssigned(slot);
        }
        else if (m_shown != 0)
        {
            LetGo();
        }
        m_shown = isAssigned ? slot.GlimletId : 0;
    }

    /// <summary>While the race server decides, the player sees what there may be in the box.</summary>
    private void FillRoulette()
    {
        if (GlimletManager.Instance is { } cards)
        {
            m_roulette.Clear();
            foreach (GlimletManager.CachedGlimletSlot slot in cards.GetActiveCachedGlimletSlots())
            {
                if (slot.Glimlet != 0)
                {
                    m_roulette.Add(slot.Glimlet);
                }
            }
            m_roulette.Shuffle();
            ShowRoulette();
        }
    }

    private void ShowRoulette()
    {
        for (int i = 0; i < m_pendingCollectImages.Length && m_roulette.Count > 0; i++)
        {
            m_pendingCollectImages[i].Sprite = GlimletManager.GetRaceSpriteFor(m_roulette[i % m_roulette.Count]);
        }
    }

    private void ShowAssigned(PowerupUses held)
    {
        QXEventDispatch.GenerateEvent(EventNames.OnPowerUpButtonAssigned);
        m_assignedImage.Sprite = GlimletManager.GetRaceSpriteFor(held.GlimletId);
        m_assignedText.Write($"x{held.SpawnCount}");
        m_assignedCount.SetActive(held.SpawnCount >= 2);
        if (held.GlimletId != m_shown)
        {
            m_assignedPop.Play();
        }
    }

    /// <summary>What was held shrinks away by a picture of its own, so that the next one need not wait.</summary>
    private void LetGo()
    {
        m_goneImage.Sprite = m_assignedImage.Sprite;
        m_gonePop.SceneObject.SetActive(true);
        m_gonePop.UnPop();
    }

    /// <summary>Whether there is something to fire is the racer's to say: what the button shows may be a moment old.</summary>
    private void TriggerPowerup()
    {
        if (m_isPaused)
        {
            return;
        }
        if (ButtonOverride is { } instead)
        {
            if (instead())
            {
                RefreshContent();
            }
            return;
        }
        if (Player is { } player)
        {
            WeaponManager.TriggerPowerup(player);
            RefreshContent();
        }
    }

    /// <summary>While a dialog is open the mouse is for that alone; a race that runs on behind it is still driven by keys.</summary>
    private void OnFire(float value)
    {
        if (ControlMapping.LastInputType != InputType.Mouse || DialogSystem.Instance.Empty)
        {
            Action_ButtonPressed();
        }
    }

    protected void Event_CharacterLoadingComplete() => RefreshContent();

    protected void Event_OnPlayerPowerupAwarded() => RefreshContent();

    protected void Event_OnPlayerPowerupGiftPending() => RefreshContent();

    protected void Event_OnPlayerPowerupStealPending() => RefreshContent();

    protected void Event_OnPlayerPowerupStolen() => RefreshContent();

    protected void Event_OnPowerUpButtonPressed() => Action_ButtonPressed();

    protected void Event_OnCharacterPowerupCollectPending(Character character)
    {
        if (character.IsFriendlyDominant)
        {
            RefreshContent();
        }
    }

    protected void Event_OnGamePause()
    {
        m_isPaused = true;
        SetButtonInteraction(false);
    }

    protected void Event_OnGameUnpause()
    {
        m_isPaused = false;
        RefreshContent();
    }
}
