/*
 * Flips a two-state switch on a click or a submit event, and shows the state by swapping the
 * sprite of an image. Both handlers end in Flip, which alone raises OnValueChanged; assigning IsOn
 * from code changes only the state and the picture.
 */
namespace Engine;

/// <summary>A switch that is on or off.</summary>
public sealed class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    /// <summary>Comes when the player has moved the switch.</summary>
    public EngineEvent<bool> OnValueChanged { get; } = new();

    public Image? Image { get; set; }

    public Sprite? OnSprite { get; set; }

    public Sprite? OffSprite { get; set; }

    /// <summary>
    /// The sprite is picked only in this setter, so an Image or sprite assigned later shows at the
    /// next assignment of IsOn, even one of the same value.
    /// </summary>
    public bool IsOn
    {
        get;
        set
        {
            field = value;
            if (Image.OrNull() is { } image)
            {
                image.Sprite = value ? OnSprite : OffSprite;
            }
        }
    }

    public void OnPointerClick(PointerEventData eventData) => Flip();

    public void OnSubmit(BaseEventData eventData) => Flip();

    private void Flip()
    {
        if (IsActiveAndEnabled && IsInteractable)
        {
            PlaySound(PressSound);
            IsOn = !IsOn;
            OnValueChanged.Invoke(IsOn);
        }
    }
}
