using Corvane.Input.Settings;

namespace Corvane.Race.Presentation;

/// <summary>Plays short sounds of the interface during a race, as many at once as are asked for.</summary>
public sealed class CommonAudio : ComponentSingleton<CommonAudio>
{
    private readonly AudioClip[] m_audio = [];
    private readonly nwTemplatePool m_sourcePool = null!;
    private readonly List<AudioSource> m_activeSources = [];
    private PoolIdentifier? m_sourcePoolId;

    public enum AudioType { ButtonPositive, ButtonNegative }

    public AudioClip GetClip(AudioType type) => m_audio[(int)type];

    public void PlayClip(AudioType type)
    {
        if (m_sourcePoolId is { } pool && m_sourcePool.Spawn(pool).OrNull()?.GetComponent<AudioSource>() is { } source)
        {
            m_activeSources.Add(source);
            source.Clip = GetClip(type);
            source.Play();
        }
    }

    protected override void Start() => m_sourcePoolId = m_sourcePool.GetPool("AudioSource");

    protected override void Update()
    {
        for (int i = m_activeSources.Count - 1; i >= 0; i--)
        {
            if (!m_activeSources[i].IsPlaying)
            {
                m_sourcePool.Despawn(m_activeSources[i].SceneObject);
                m_activeSources.RemoveAt(i);
            }
        }
    }
}
