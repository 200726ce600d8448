/*
 * Each call of SpawnPfx draws a number of copies and gives each its own direction, distance and
 * times, so they scatter in a ring and arrive one by one. The copies hang under this object, fly
 * by their own routine and destroy themselves at the end, so nothing is kept here.
 */
namespace Corvane.Ui.Kit;

/// <summary>Lets a handful of pictures burst out of its place and float to another one.</summary>
public sealed class UIPfxSpawner : Component
{
    /// <summary>Copied for each of them.</summary>
    private readonly UIPfx m_uiPfxTemplate = null!;
    private readonly Transform? m_destination;
    private readonly int m_numberToSpawnMin = 1;
    private readonly int m_numberToSpawnMax = 10;
    private readonly float m_minDistanceToExplode = 10;
    private readonly float m_maxDistanceToExplode = 200;
    private readonly float m_minTimeToExplode = 0.2f;
    private readonly float m_maxTimeToExplode = 0.5f;
    private readonly float m_minTimeToArrive = 0.7f;
    private readonly float m_maxTimeToArrive = 1.2f;
    private readonly bool m_explode = true;

    public void SpawnPfx()
    {
        float unit = ((RectTransform)Transform).PixelsPerUnit;
        // The upper bound is one higher so that the maximum itself can be drawn.
        for (int left = Rng.Shared.Range(m_numberToSpawnMin, m_numberToSpawnMax + 1); left > 0; left--)
        {
            (float sine, float cosine) = MathF.SinCos(Rng.Shared.Range(0, MathF.Tau));
            Vector3 burst = Transform.Position + (new Vector3(cosine, sine, 0) * Rng.Shared.Range(m_minDistanceToExplode, m_maxDistanceToExplode) * unit);
            UIPfx flying = Instantiate(m_uiPfxTemplate, Transform);
            flying.SceneObject.SetActive(true);
            // Without a destination they fly to the world's origin; without m_explode the burst
            // time counts as 0 and they start at the burst point.
            flying.SetUp(Rng.Shared.Range(m_minTimeToExplode, m_maxTimeToExplode), Rng.Shared.Range(m_minTimeToArrive, m_maxTimeToArrive), burst, m_destination.OrNull()?.Position ?? default, m_explode);
        }
    }
}
