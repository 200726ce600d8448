namespace Quillon;

/// <summary>A host for routines that outlive every scene. It is there as soon as somebody asks for it.</summary>
public sealed class QXRoutine : Component
{
    private static QXRoutine? m_instance;

    public static QXRoutine Instance
    {
        get
        {
            if (!InstanceIsValid())
            {
                var host = new SceneObject(nameof(QXRoutine));
                m_instance = host.AddComponent<QXRoutine>();
                Scenes.Keep(host);
            }
            return m_instance!;
        }
    }

    public static bool InstanceIsValid() => m_instance != null;
}
