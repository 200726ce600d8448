using System.Reflection;

namespace Quillon.Objects;

/// <summary>Searches up, down and across scene objects, and copies.</summary>
public static partial class ObjectUtils
{
    private const BindingFlags DeclaredInstance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The object's own component or the first one below it, on inactive objects too.</summary>
    public static T? GetComponentInChildren<T>(SceneObject source) where T : class => source.GetComponentInChildren<T>(includeInactive: true);

    /// <summary>The component of the nearest object above, never the object's own.</summary>
    public static T? GetComponentInParent<T>(SceneObject source) where T : class => source.Transform.Parent.OrNull()?.SceneObject.GetComponentInParent<T>(includeInactive: true);

    public static T? GetComponentInSelfOrChildren<T>(SceneObject source) where T : class => GetComponentInChildren<T>(source);

    public static T? GetComponentInSelfOrParent<T>(SceneObject source) where T : class => source.GetComponentInParent<T>(includeInactive: true);

    /// <summary>The object's own component or the first one below it, then the own one of each object above.</summary>
    public static T? FindComponentInTree<T>(SceneObject source) where T : class => GetComponentInSelfOrChildren<T>(source) ?? GetComponentInParent<T>(source);

    public static T? FindComponentInTree<T>(Component source) where T : class => FindComponentInTree<T>(source.SceneObject);

    /// <summary>The components of the direct children.</summary>
    public static T[] GetComponentsInChildrenNonRecursive<T>(SceneObject source, bool includeInactive) where T : class
    {
        var found = new List<T>();
        foreach (Transform child in source.Transform.Children)
        {
            if ((includeInactive || child.SceneObject.ActiveSelf) && child.GetComponent<T>() is { } component)
            {
                found.Add(component);
            }
        }
        return [.. found];
    }

    /// <summary>The first component of all scenes.</summary>
    public static T? FindObjectOfType<T>(bool includeDisabled) where T : class => Scenes.FindComponent<T>(includeDisabled);

    public static T[] FindObjectsOfType<T>(bool includeDisabled) where T : class
    {
        var found = new List<T>();
        Scenes.FindComponents(includeDisabled, found);
        return [.. found];
    }

    /// <summary>Everything of a type that is loaded: scene objects, components, and assets that something has asked for.</summary>
    public static T[] FindObjectsOfTypeAll<T>() where T : EngineObject
    {
        Component[] components = FindObjectsOfType<Component>(includeDisabled: true);
        return [.. components.OfType<T>().Concat(components.OfType<Transform>().Select(place => place.SceneObject).OfType<T>()).Union(Resources.Loaded<T>())];
    }

    /// <summary>The components of a scene, in the order of its objects.</summary>
    public static List<T> GetAllObjectsOfTypeFromScene<T>(Scene scene, bool includeInactive = true) where T : class
    {
        var all = new List<T>();
        var found = new List<T>();
        foreach (SceneObject root in scene.Roots)
        {
            root.GetComponentsInChildren(includeInactive, found);
            all.AddRange(found);
        }
        return all;
    }

    /// <summary>The first of all loaded objects of a type with exactly this name; none for an empty one.</summary>
    public static T? FindByNameSafe<T>(string? name) where T : EngineObject => string.IsNullOrEmpty(name) ? null : Array.Find(FindObjectsOfTypeAll<T>(), o => o.Name == name);

    public static T? FindByName<T>(string? name) where T : EngineObject => FindByNameSafe<T>(name);

    /// <summary>The first component on the elements of the interface that were hit.</summary>
    public static T? FindComponentInRaycastHits<T>(IEnumerable<CastHit> hits) where T : class
    {
        foreach (CastHit hit in hits)
        {
            if (hit.Collider != null && hit.Collider.Transform is RectTransform element && element.GetComponent<T>() is { } found)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>Adds a component if there is none; false when there was.</summary>
    public static bool EnsureComponent<T>(SceneObject sceneObject) where T : Component, new()
    {
        bool isMissing = sceneObject.GetComponent<T>() is null;
        if (isMissing)
        {
            sceneObject.AddComponent<T>();
        }
        return isMissing;
    }

    /// <summary>Adds a component of the same class, with everything that this class itself declares. Properties that refuse their value are left out.</summary>
    public static T CopyComponent<T>(T original, SceneObject destination) where T : Component
    {
        var copy = (T)destination.AddComponent(original.GetType());
        foreach (PropertyInfo property in original.GetType().GetProperties(DeclaredInstance))
        {
            if (property.CanWrite)
            {
                try
                {
                    property.SetValue(copy, property.GetValue(original));
                }
                catch (Exception failure) when (failure is TargetInvocationException or TargetParameterCountException or ArgumentException)
                {
                    // What cannot be set here is copied with the fields.
                }
            }
        }
        foreach (FieldInfo field in original.GetType().GetFields(DeclaredInstance))
        {
            field.SetValue(copy, field.GetValue(original));
        }
        return copy;
    }

    /// <summary>Copies a template under a parent, where it has the same place as the template has under its own.</summary>
    public static T SpawnTemplate<T>(T template, Transform? parent) where T : EngineObject => EngineObject.Instantiate(template, parent);

    public static T SpawnTemplate<T>(T template, Vector3 position, Quaternion rotation, Transform? parent) where T : EngineObject => EngineObject.Instantiate(template, position, rotation, parent);
}
