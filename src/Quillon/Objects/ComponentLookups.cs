/*
 * Thin wrappers that pass each look-up to the engine's own methods on components and scene
 * objects. Despite the names ending in WithAssert, nothing is asserted or logged: a missing
 * component comes back as null. Inactive objects are left out unless the caller sets
 * includeInactive, where a method offers it.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillon.Objects;

/// <summary>Look-ups of components that are expected to be there. Whoever asks deals with a missing one.</summary>
public static partial class ComponentExtensions
{
    public static T? GetComponentWithAssert<T>(this Component component) where T : class => component.GetComponent<T>();

    public static T? GetComponentInChildrenWithAssert<T>(this Component component, bool includeInactive = false) where T : class => component.GetComponentInChildren<T>(includeInactive);

    public static T? GetComponentInParentWithAssert<T>(this Component component) where T : class => component.GetComponentInParent<T>();
}

public static partial class SceneObjectExtensions
{
    public static T? GetComponentWithAssert<T>(this SceneObject sceneObject) where T : class => sceneObject.GetComponent<T>();

    public static T? GetComponentInChildrenWithAssert<T>(this SceneObject sceneObject, bool includeInactive = false) where T : class => sceneObject.GetComponentInChildren<T>(includeInactive);

    public static T? GetComponentInParentWithAssert<T>(this SceneObject sceneObject, bool includeInactive = false) where T : class => sceneObject.GetComponentInParent<T>(includeInactive);

    /// <summary>
    /// The assignment inside the condition sets the out argument on both outcomes, so it is null
    /// exactly when the result is false.
    /// </summary>
    public static bool TryGetComponentInChildren<T>(this SceneObject sceneObject, [NotNullWhen(true)] out T? component, bool includeInactive = false) where T : class =>
        (component = sceneObject.GetComponentInChildren<T>(includeInactive)) is not null;

    public static bool TryGetComponentInParent<T>(this SceneObject sceneObject, [NotNullWhen(true)] out T? component, bool includeInactive = false) where T : class =>
        (component = sceneObject.GetComponentInParent<T>(includeInactive)) is not null;

    /// <summary>
    /// The right side runs only when the look-up gives null, so a second call returns the component
    /// that the first one added.
    /// </summary>
    public static T GetOrAddComponent<T>(this SceneObject sceneObject) where T : Component, new() => sceneObject.GetComponent<T>() ?? sceneObject.AddComponent<T>();
}
