namespace Engine;

/// <summary>Where a scene object is, relative to its parent and in the world. A scale of zero on an axis is legal.</summary>
public class Transform : Component
{
    private readonly List<Transform> m_children = [];
    private Transform? m_parent;
    private Vector3 m_localPosition;
    private Quaternion m_localRotation = Quaternion.Identity;
    private Vector3 m_localScale = Vector3.One;
    private Matrix4x4 m_localToWorld;
    private Quaternion m_rotation;
    private bool m_worldKnown;

    public ListView<Transform> Children => new(m_children);

    public Transform? Parent
    {
        get => m_parent;
        set => SetParent(value);
    }

    /// <summary>The topmost transform above this one, or this one itself.</summary>
    public Transform Root => m_parent is null ? this : m_parent.Root;

    public Vector3 LocalPosition
    {
        get => m_localPosition;
        set
        {
            m_localPosition = value;
            OnLocalPositionSet();
            ForgetWorld();
        }
    }

    public Quaternion LocalRotation
    {
        get => m_localRotation;
        set
        {
            m_localRotation = value;
            ForgetWorld();
        }
    }

    public Vector3 LocalScale
    {
        get => m_localScale;
        set
        {
            m_localScale = value;
            ForgetWorld();
        }
    }

    /// <summary>Degrees about x, y and z; turned about z first, then x, then y.</summary>
    public Vector3 LocalEulerAngles
    {
        get => Maths.EulerAngles(m_localRotation);
        set => LocalRotation = Maths.Euler(value);
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = m_parent is null ? value : m_parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            KnowWorld();
            return m_rotation;
        }
        set => LocalRotation = m_parent is null ? value : Quaternion.Normalize(Quaternion.Conjugate(m_parent.Rotation) * value);
    }

    public Vector3 EulerAngles
    {
        get => Maths.EulerAngles(Rotation);
        set => Rotation = Maths.Euler(value);
    }

    /// <summary>The scales of this transform and all above it, multiplied; exact as long as no parent is both turned and scaled unevenly.</summary>
    public Vector3 LossyScale => m_parent is null ? m_localScale : m_parent.LossyScale * m_localScale;

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Maths.LookRotation(value, Vector3.UnitY);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>Takes local row vectors to the world.</summary>
    public Matrix4x4 LocalToWorld
    {
        get
        {
            KnowWorld();
            return m_localToWorld;
        }
    }

    /// <summary>The place among the parent's children, which is also the drawing order of an interface.</summary>
    public int SiblingIndex
    {
        get => m_parent is null ? SceneObject.Scene.IndexOfRoot(SceneObject) : m_parent.m_children.IndexOf(this);
        set
        {
            if (m_parent is null)
            {
                SceneObject.Scene.MoveRoot(SceneObject, value);
                return;
            }
            m_parent.m_children.Remove(this);
            m_parent.m_children.Insert(Math.Clamp(value, 0, m_parent.m_children.Count), this);
            m_parent.OnChildrenChanged();
        }
    }

    /// <summary>Changes whenever the place in the world has changed since somebody last asked for it.</summary>
    internal int WorldVersion { get; private set; } = 1;

    internal SceneObject? ParentObject => m_parent?.SceneObject;

    /// <summary>Moves the object under another one, or to the top of its scene; it keeps its place in the world unless told otherwise.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent is not null && IsAtOrAbove(parent))
        {
            throw new ArgumentException($"{parent} stands below {this} and cannot become its parent", nameof(parent));
        }
        if (ReferenceEquals(parent, m_parent))
        {
            return;
        }
        (Vector3 position, Quaternion rotation, Vector3 scale) = keepWorld ? (Position, Rotation, LossyScale) : default;
        Transform? old = m_parent;
        Scene scene = parent?.SceneObject.Scene ?? SceneObject.Scene;
        Leave();
        m_parent = parent;
        if (parent is null)
        {
            scene.AddRoot(SceneObject);
        }
        else
        {
            parent.m_children.Add(this);
        }
        MoveTo(scene);
        ForgetWorld();
        if (keepWorld)
        {
            (Position, Rotation) = (position, rotation);
            LocalScale = parent is null ? scale : Maths.DivideOrZero(scale, parent.LossyScale);
        }
        old?.OnChildrenChanged();
        parent?.OnChildrenChanged();
        OnParentChanged();
        SceneObject.RefreshActive();
    }

    public Transform GetChild(int index) => m_children[index];

    /// <summary>Finds an object below this one by its name, or by a path of names with slashes.</summary>
    public Transform? Find(string path)
    {
        int slash = path.IndexOf('/');
        string first = slash < 0 ? path : path[..slash];
        foreach (Transform child in m_children)
        {
            if (child.Name == first && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    public bool IsChildOf(Transform other) => other.IsAtOrAbove(this);

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    public void LookAt(Vector3 target) => LookAt(target, Vector3.UnitY);

    public void LookAt(Vector3 target, Vector3 up) => Rotation = Maths.LookRotation(target - Position, up);

    /// <summary>Turns the object about its own axes, in degrees.</summary>
    public void Rotate(Vector3 degrees) => LocalRotation = Quaternion.Normalize(m_localRotation * Maths.Euler(degrees));

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    /// <summary>Turns a direction into the world's axes; its length stays.</summary>
    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    /// <summary>Turns and scales a difference of places.</summary>
    public Vector3 TransformVector(Vector3 local) => Vector3.TransformNormal(local, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 world)
    {
        if (Matrix4x4.Invert(LocalToWorld, out Matrix4x4 inverse))
        {
            return Vector3.Transform(world, inverse);
        }
        return Maths.DivideOrZero(InverseTransformDirection(world - Position), LossyScale);
    }

    public Vector3 InverseTransformDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    public Vector3 InverseTransformVector(Vector3 world)
    {
        if (Matrix4x4.Invert(LocalToWorld, out Matrix4x4 inverse))
        {
            return Vector3.TransformNormal(world, inverse);
        }
        return Maths.DivideOrZero(InverseTransformDirection(world), LossyScale);
    }

    /// <summary>Comes after a child was added, removed or moved to another place.</summary>
    protected virtual void OnChildrenChanged() { }

    /// <summary>Comes after the object got another parent.</summary>
    protected virtual void OnParentChanged() { }

    /// <summary>Comes after the place relative to the parent was set.</summary>
    protected virtual void OnLocalPositionSet() { }

    /// <summary>Comes when the place in the world has changed and was known before.</summary>
    /// <param name="byItself">False when only something above has moved.</param>
    protected virtual void OnMoved(bool byItself) { }

    /// <summary>No object can be without its place: who wants it gone destroys the object.</summary>
    internal override void DestroyNow() => Log.Error($"The transform of '{Name}' cannot be destroyed alone", this);

    /// <summary>Takes the object out of its parent's children, or out of its scene's roots.</summary>
    internal void Leave()
    {
        if (m_parent is null)
        {
            SceneObject.Scene.RemoveRoot(SceneObject);
        }
        else
        {
            m_parent.m_children.Remove(this);
        }
    }

    /// <summary>Hands place, parent and children over to a transform of another kind on the same object.</summary>
    internal void MoveTo(Transform other)
    {
        ForgetWorld();
        other.m_parent = m_parent;
        other.m_localPosition = m_localPosition;
        other.m_localRotation = m_localRotation;
        other.m_localScale = m_localScale;
        other.m_children.AddRange(m_children);
        foreach (Transform child in m_children)
        {
            child.m_parent = other;
        }
        if (m_parent is not null)
        {
            m_parent.m_children[m_parent.m_children.IndexOf(this)] = other;
        }
        m_children.Clear();
        other.Life = Life;
    }

    private protected void ForgetWorld(bool byItself = true)
    {
        if (!m_worldKnown)
        {
            return;
        }
        m_worldKnown = false;
        WorldVersion++;
        OnMoved(byItself);
        foreach (Transform child in m_children)
        {
            child.ForgetWorld(byItself: false);
        }
    }

    private void KnowWorld()
    {
        if (m_worldKnown)
        {
            return;
        }
        Matrix4x4 local = Matrix4x4.CreateScale(m_localScale) * Matrix4x4.CreateFromQuaternion(m_localRotation);
        local.Translation = m_localPosition;
        m_localToWorld = m_parent is null ? local : local * m_parent.LocalToWorld;
        m_rotation = m_parent is null ? m_localRotation : m_parent.Rotation * m_localRotation;
        m_worldKnown = true;
    }

    private bool IsAtOrAbove(Transform? other)
    {
        for (; other is not null; other = other.m_parent)
        {
            if (ReferenceEquals(other, this))
            {
                return true;
            }
        }
        return false;
    }

    private void MoveTo(Scene scene)
    {
        SceneObject.Scene = scene;
        foreach (Transform child in m_children)
        {
            child.MoveTo(scene);
        }
    }
}
