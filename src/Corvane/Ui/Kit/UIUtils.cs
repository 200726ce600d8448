using System.Globalization;

namespace Corvane.Ui.Kit;

/// <summary>Small services for elements of the interface. Whatever is written to an element that a page does without is left out.</summary>
public static class UIUtils
{
    private const float FrontPlane = 0.001f;

    public static void SetText(Text? text, string content) => text.OrNull()?.Content = content;

    public static void SetText(Text? text, string content, bool active)
    {
        SetText(text, content);
        SetActive(text, active);
    }

    public static void SetText(Text? text, string content, Colour colour)
    {
        SetText(text, content);
        SetColor(text, colour);
    }

    public static void SetActive(Component? component, bool active) => component.OrNull()?.SceneObject.SetActive(active);

    public static void SetActive(SceneObject? sceneObject, bool active) => sceneObject.OrNull()?.SetActive(active);

    public static void SetColor(Graphic? graphic, Colour colour) => graphic.OrNull()?.Colour = colour;

    /// <summary>Changes only how much is seen through.</summary>
    public static void SetAlpha(Graphic? graphic, float alpha) => SetColor(graphic, (graphic.OrNull()?.Colour ?? default) with { A = alpha });

    public static void SetAlpha(CanvasGroup? group, float alpha) => group.OrNull()?.Alpha = alpha;

    /// <summary>Without a sprite the image stays as it is.</summary>
    public static void SetSprite(Image? image, Sprite? sprite, bool enabled)
    {
        if (image.OrNull() is { } shown && sprite != null)
        {
            (shown.Sprite, shown.Enabled) = (sprite, enabled);
        }
    }

    public static void SetMaterial(Graphic? graphic, Material? material) => graphic.OrNull()?.Material = material;

    public static void SetFill(Image? image, float amount) => image.OrNull()?.FillAmount = amount;

    public static void SetGradient(VertexGradient? gradient, Colour start, Colour end)
    {
        gradient.OrNull()?.StartColour = start;
        gradient.OrNull()?.EndColour = end;
    }

    public static void SetTrigger(Animator? animator, string trigger) => animator.OrNull()?.SetTrigger(trigger);

    public static void SetInteractable(Selectable? control, bool interactable) => control.OrNull()?.Interactable = interactable;

    /// <summary>Stands an image on its anchor with its sprite's pivot, or with its middle. Where what is above that point is higher than the box, the image shrinks to fit.</summary>
    public static void ApplySpriteCustomPivotToTransform(Image? image, RectTransform? boundingBox, bool useSpritesCustomPivot, bool useNativeSize)
    {
        if (image.OrNull() is not { Sprite: { } sprite, RectTransform: var place })
        {
            return;
        }
        Vector2 pivot = useSpritesCustomPivot ? sprite.Pivot : sprite.Size / 2;
        (place.Pivot, place.AnchoredPosition) = (pivot / sprite.Size, default);
        float above = sprite.Size.Y - pivot.Y;
        if (boundingBox.OrNull()?.Rect.Height is { } room && room < above)
        {
            place.SetSize(sprite.Size * (room / above));
            place.LocalScale = Vector3.One;
        }
        else if (useNativeSize)
        {
            place.SetSize(sprite.Size);
        }
    }

    /// <summary>Stores a value and tells whether it differs from the one before.</summary>
    public static bool Set<T>(ref T current, T value)
    {
        if (EqualityComparer<T>.Default.Equals(current, value))
        {
            return false;
        }
        current = value;
        return true;
    }

    public static string FormatFloat(string format, float value, IFormatProvider? provider = null) => value.ToString(format, provider ?? CultureInfo.CurrentCulture);

    public static string FormatInt(string format, int value, IFormatProvider? provider = null) => value.ToString(format, provider ?? CultureInfo.CurrentCulture);

    /// <summary>Where a place in the world is seen, in pixels. One behind the camera is first moved just before it, so that it still tells the way.</summary>
    public static Vector3 ProjectToFrontPlaneish(Camera camera, out bool isBehind, Vector3 world)
    {
        Transform eye = camera.Transform;
        float ahead = Vector3.Dot(world - eye.Position, eye.Forward);
        isBehind = ahead < FrontPlane;
        return camera.WorldToScreen(isBehind ? world + (eye.Forward * (FrontPlane - ahead)) : world);
    }
}
