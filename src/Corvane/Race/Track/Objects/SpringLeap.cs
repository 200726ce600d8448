namespace Corvane.Race.Track;

/// <summary>Lets a spring throw its object each time it is switched on; it flies nose first, and is gone when it has landed.</summary>
public sealed class SpringLeap : Component
{
    private readonly Spring m_spring = null!;
    private readonly Transform m_thrown = null!;
    private float m_time;

    protected override void OnEnable()
    {
        m_time = 0;
        m_thrown.SceneObject.SetActive(true);
        Place();
    }

    protected override void Update()
    {
        m_time += Time.Delta;
        m_thrown.SceneObject.SetActive(m_time < m_spring.TotalTime);
        Place();
    }

    private void Place()
    {
        Vector3 place = m_spring.GetPositionAtTime(m_time), next = m_spring.GetPositionAtTime(m_time + Time.FixedStep);
        m_thrown.SetPositionAndRotation(place, Maths.LookRotation(next - place));
    }
}
