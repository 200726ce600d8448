using Corvane.Backend.Player;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver in its kart as a living picture on a page. The kart stands on a stage of its own, which only this picture sees.</summary>
public sealed class ViewDriverPreview : ViewBase<ViewDriverPreviewParameters>
{
    /// <summary>Stages lie so far below the world, and from each other, that none is seen from another.</summary>
    private const float Depth = -400;
    private const float Between = 60;

    private static readonly HashSet<int> s_taken = [];

    private readonly RawImage m_driverPreviewImage = null!;
    private readonly CarPartPreviewController m_previewControllerTemplate = null!;
    private readonly int m_samples = 4;

    /// <summary>Shown without anybody's doing, for scenes that always show the same driver.</summary>
    private readonly Characters m_character;
    private CarPartPreviewController? m_previewController;
    private RenderTexture? m_texture;
    private int m_place;

    /// <summary>Comes when the kart is seen.</summary>
    public FastAction? OnPreviewReady { get; set; }

    public Bindable<bool> ImageReady { get; } = new();

    public void HighlightParts(params IEnumerable<CarPart> parts) => m_previewController.OrNull()?.HighlightParts(parts);

    public void SetRotation(Quaternion rotation, bool instant) => m_previewController.OrNull()?.SetRotation(rotation, instant);

    protected override void OnSetup(ViewDriverPreviewParameters parameters)
    {
        CarPartPreviewController stage = m_previewController = Instantiate(m_previewControllerTemplate);
        m_place = Enumerable.Range(0, int.MaxValue).First(s_taken.Add);
        stage.Transform.Position = new Vector3(m_place * Between, Depth, 0);
        m_texture = MakeTexture();
        stage.GetComponentInChildren<Camera>(includeInactive: true)!.TargetTexture = m_texture;
        m_driverPreviewImage.Texture = m_texture;
        stage.OnPreviewReady += () =>
        {
            ImageReady.Value = true;
            stage.HighlightParts(parameters.HighlightPartsOnReady);
            OnPreviewReady.Invoke();
        };
        IReadOnlyDictionary<CarPartType, CarPart> parts = parameters.CarPartsOverride ?? CharactersManager.GetCharacterState(parameters.Character).CarParts;
        stage.Setup(parameters.Character, PlayerStateManager.Instance!.LocalPlayerState, CarPartsManager.CompleteCarParts(parameters.Character, parts));
    }

    protected override void OnShutdown()
    {
        s_taken.Remove(m_place);
        ImageReady.Value = false;
        m_driverPreviewImage.Texture = null;
        Destroy(m_previewController.OrNull()?.SceneObject);
        Destroy(m_texture);
        (m_previewController, m_texture) = (null, null);
    }

    protected override void OnEnable()
    {
        if (m_character != 0)
        {
            Refresh(new ViewDriverPreviewParameters(m_character));
        }
    }

    protected override void OnDestroy() => Shutdown();

    /// <summary>As many points as the picture has on the screen, or fewer where the player spares work.</summary>
    private RenderTexture MakeTexture()
    {
        RectTransform image = m_driverPreviewImage.RectTransform;
        Vector2 size = Vector2.Max(image.Rect.Size * image.PixelsPerUnit * Quality.ResolutionScale, Vector2.One);
        return new RenderTexture((int)size.X, (int)size.Y, Quality.ResolutionScale < 1 ? 1 : m_samples);
    }
}
