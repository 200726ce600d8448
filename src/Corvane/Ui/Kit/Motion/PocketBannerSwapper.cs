using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Shows several banners in one place by turns: the one folds up, the next one unfolds, upwards or sideways.</summary>
public sealed class PocketBannerSwapper : Component
{
    private readonly RectTransform[] m_banners = [];
    private readonly float m_interval = 5;
    private readonly float m_transitionDuration = 0.3f;
    private readonly bool m_allowAxisChange = true;

    /// <summary>1 keeps the way in which banners fold, 0 changes it each time.</summary>
    private readonly float m_axisChangeChance = 0.5f;
    private Axis m_axis = Axis.Vertical;
    private bool m_isPaused;
    private Routine? m_animator;

    public enum Axis { Vertical, Horizontal }

    /// <summary>Which banner is shown.</summary>
    public int BannerIndex { get; private set; }

    /// <summary>Folds the next banner out now, and goes on from there.</summary>
    public void Swapping_Start()
    {
        StopRoutine(m_animator);
        m_isPaused = false;
        m_animator = StartRoutine(Swap(beginsNow: true));
    }

    /// <summary>Stays with the banner that comes next.</summary>
    public void Swapping_Pause() => m_isPaused = true;

    /// <summary>Keeps the banner that is shown.</summary>
    public void Swapping_Stop()
    {
        StopRoutine(m_animator);
        ShowOnly(BannerIndex);
    }

    protected override void OnEnable()
    {
        m_isPaused = false;
        ShowOnly(BannerIndex);
        m_animator = StartRoutine(Swap(beginsNow: false));
    }

    protected override void OnDisable() => StopRoutine(m_animator);

    private void ShowOnly(int index)
    {
        for (int i = 0; i < m_banners.Length; i++)
        {
            m_banners[i].SceneObject.SetActive(i == index);
            m_banners[i].LocalScale = Vector3.One;
        }
    }

    private IEnumerator Swap(bool beginsNow)
    {
        var wait = new WaitForRealSeconds(m_interval);
        while (m_banners.Length > 1 && !m_isPaused)
        {
            if (!beginsNow)
            {
                yield return wait;
            }
            beginsNow = false;
            (int before, int next) = (BannerIndex, (BannerIndex + 1) % m_banners.Length);
            BannerIndex = next;
            m_banners[next].SceneObject.SetActive(true);
            yield return CurveSteps.Glide(m_transitionDuration, progress =>
            {
                float share = EaseUtilities.InOutSinusoidal(progress);
                Fold(m_banners[before], 1 - share);
                Fold(m_banners[next], share);
            });
            ShowOnly(next);
            if (m_allowAxisChange && Random.Shared.NextSingle() > m_axisChangeChance)
            {
                m_axis = m_axis == Axis.Vertical ? Axis.Horizontal : Axis.Vertical;
            }
        }
    }

    private void Fold(RectTransform banner, float share) =>
        banner.LocalScale = m_axis == Axis.Vertical ? new Vector3(1, share, 1) : new Vector3(share, 1, 1);
}
