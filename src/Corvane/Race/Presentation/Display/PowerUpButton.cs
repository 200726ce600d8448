using Corvane.Input;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows the power-up that the player holds, and fires it.</summary>
public class PowerUpButton : Component
{
    private readonly Button m_button = null!;
    private readonly SceneObject m_emptySceneObject = null!;
    private readonly SceneObject m_pendingCollectSceneObject = null!;
    private readonly SceneObject m_assignedSceneObject = null!;
    private readonly Pop m_assignedPop = null!;
    private readonly Image m_assignedImage = null!;
    private readonly Text m_assignedText = null!;
    private readonly SceneObject m_assignedCount = null!;
    private readonly float m_leftHandLandscapePadding;
    private Glimlet m_shown;
    private bool m_containsItem;

    private static Character? Player => RaceCharactersManager.Instance.OrNull()?.Player.OrNull();

    public bool CanInteract => m_containsItem;

    public void SetButtonInteraction(bool interactable) => m_button.Interactable = interactable;

    public virtual void Deactivate() => SetButtonInteraction(false);

    public virtual void Action_ButtonPressed() => TriggerPowerup();

    /// <summary>Shows what the player's racer holds or waits for.</summary>
    public virtual void RefreshContent()
    {
        if (Player is not { } player)
        {
            return;
        }
        Glimlet held = player.Params.GetPowerupType();
        bool isPending = player.Params.GetPowerupSpawnCount() < 0;
        m_containsItem = held != 0;
        if (!isPending && m_containsItem && !player.PowerupReadyToDeploy)
        {
            return;
        }
        bool canFire = m_containsItem && !isPending;
        SetButtonInteraction(canFire);
        m_emptySceneObject.SetActive(!m_containsItem && !isPending);
        m_pendingCollectSceneObject.SetActive(isPending);
        m_assignedSceneObject.SetActive(canFire);
        if (canFire)
        {
            ShowAssigned(held, player.Params.GetPowerupSpawnCount());
        }
        m_shown = canFire ? held : 0;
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

    private void ShowAssigned(Glimlet held, int uses)
    {
        QXEventDispatch.GenerateEvent("OnPowerUpButtonAssigned");
        m_assignedImage.Sprite = GlimletManager.GetRaceSpriteFor(held);
        m_assignedText.Content = uses >= 2 ? $"x{uses}" : "";
        m_assignedCount.SetActive(uses >= 2);
        if (held != m_shown)
        {
            m_assignedPop.Play();
        }
    }

    private void TriggerPowerup()
    {
        if (m_button.Interactable && m_containsItem && Player is { } player)
        {
            GlimletManager.TriggerPowerup(player);
            RefreshContent();
        }
    }

    private void OnFire(float value) => TriggerPowerup();

    private void Event_CharacterLoadingComplete() => RefreshContent();

    private void Event_OnPlayerPowerupAwarded() => RefreshContent();

    private void Event_OnPlayerPowerupGiftPending() => RefreshContent();

    private void Event_OnPlayerPowerupStealPending() => RefreshContent();

    private void Event_OnPlayerPowerupStolen() => RefreshContent();

    private void Event_OnPowerUpButtonPressed() => TriggerPowerup();

    private void Event_OnCharacterPowerupCollectPending(Character character)
    {
        if (character.IsFriendlyDominant)
        {
            RefreshContent();
        }
    }

    private void Event_OnGamePause() => SetButtonInteraction(false);

    private void Event_OnGameUnpause() => RefreshContent();
}
