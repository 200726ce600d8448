using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Makes scene objects from XML. An <c>Object</c> holds components, named by their classes, and further objects; attributes set fields
/// and properties by name; <c>#id</c> leads to an object or component of the same file; <c>{#id.Member}</c> follows a value; <c>Use</c> puts a template in its place.
/// </summary>
public sealed partial class SceneReader
{
    private static readonly string[] s_objectWords = ["name", "id", "layer", "tag", "active", "position", "rotation", "scale", "rect"];

    private readonly Func<string, (XElement Root, string File)?> m_findTemplate;
    private readonly List<Action> m_references = [];
    private readonly List<string> m_openTemplates = [];
    private string m_file;
    private Ids m_ids = new();

    /// <param name="file">The name for messages.</param>
    /// <param name="findTemplate">Finds the root object of a template by name.</param>
    public SceneReader(string file, Func<string, (XElement Root, string File)?> findTemplate) => (m_file, m_findTemplate) = (file, findTemplate);

    /// <summary>Makes all objects of a scene. They wake up together, once every reference is set.</summary>
    public void Read(XElement scene)
    {
        SceneObject[] roots = [.. scene.Elements().Select(element => ReadObject(element, null, new Parameters()))];
        SetReferences();
        SceneObject.Release(roots);
    }

    /// <summary>Makes an object to be copied; it sleeps on an inactive shelf.</summary>
    public SceneObject ReadTemplate(XElement root, Transform shelf)
    {
        SceneObject made = ReadObject(root, shelf, new Parameters());
        SetReferences();
        return made;
    }

    /// <summary>Makes objects only to see whether they can be made.</summary>
    internal void Check(IEnumerable<XElement> roots, Transform shelf)
    {
        SceneObject[] made = [.. roots.Select(root => ReadObject(root, shelf, new Parameters(areOpen: true)))];
        SetReferences();
        Array.ForEach(made, EngineObject.DestroyImmediate);
    }

    private void SetReferences()
    {
        foreach (Action reference in m_references)
        {
            reference();
        }
    }

    private SceneObject ReadObject(XElement element, Transform? parent, Parameters parameters)
    {
        if (element.Name.LocalName == "Use")
        {
            return UseTemplate(element, parent, parameters);
        }
        if (element.Name.LocalName != "Object")
        {
            throw new ContentException(m_file, element, $"expected an Object, not {element.Name.LocalName}");
        }
        var made = new SceneObject(Text(element, "name", parameters) ?? "", parent, IsInterface(element, parent) ? new RectTransform() : new Transform(), held: parent is null);
        foreach (XElement child in element.Elements())
        {
            if (child.Name.LocalName is "Object" or "Use")
            {
                ReadObject(child, made.Transform, parameters);
            }
            else
            {
                ReadComponent(child, made, parameters);
            }
        }
        ApplyAttributes(element, made, parameters);
        return made;
    }

    /// <summary>
    /// The template's own words stand in its file; those of the object itself may be given anew, the rest are its parameters. Objects in the
    /// Use go into the one that the template calls "inside".
    /// </summary>
    private SceneObject UseTemplate(XElement use, Transform? parent, Parameters outer)
    {
        string name = Text(use, "template", outer) ?? throw new ContentException(m_file, use, "Use lacks template");
        (XElement root, string file) = m_findTemplate(name) ?? throw new ContentException(m_file, use, $"there is no template '{name}'");
        if (m_openTemplates.Contains(name))
        {
            throw new ContentException(m_file, use, $"the template '{name}' uses itself");
        }
        var parameters = new Parameters(outer.AreOpen);
        foreach (XAttribute attribute in use.Attributes())
        {
            if (Substitute(attribute.Value, outer) is { } value)
            {
                parameters[attribute.Name.LocalName] = value;
            }
        }
        (string outerFile, Ids outerIds) = (m_file, m_ids);
        (m_file, m_ids) = (file, new Ids(outerIds, outerFile, use));
        m_openTemplates.Add(name);
        SceneObject made = ReadObject(root, parent, parameters);
        Transform inside = (m_ids.FindOwn("inside") as SceneObject ?? made).Transform;
        m_openTemplates.Remove(name);
        (m_file, m_ids) = (outerFile, outerIds);
        ApplyAttributes(use, made, outer, parameters);
        foreach (XElement child in use.Elements())
        {
            if (child.Name.LocalName is "Object" or "Use")
            {
                ReadObject(child, inside, outer);
            }
            else
            {
                ReadComponent(child, made, outer);
            }
        }
        return made;
    }

    /// <summary>Canvases and all below them have rectangles for their places.</summary>
    private static bool IsInterface(XElement element, Transform? parent) =>
        parent is RectTransform || element.Attribute("rect") is not null || element.Element(nameof(Canvas)) is not null;

    /// <param name="element">An Object, or a Use that may also give parameters to its template.</param>
    /// <param name="made">What the element has made.</param>
    /// <param name="parameters">What stands for "$name" in the element itself.</param>
    /// <param name="given">What a Use has given to its template.</param>
    private void ApplyAttributes(XElement element, SceneObject made, Parameters parameters, Parameters? given = null)
    {
        foreach (XAttribute attribute in element.Attributes())
        {
            string word = attribute.Name.LocalName;
            if (Substitute(attribute.Value, parameters) is not { } value || (given is not null && word == "template"))
            {
                continue;
            }
            try
            {
                switch (word)
                {
                    case "name": made.Name = value; break;
                    case "id": m_ids.Add(value, made); break;
                    case "layer": SetLayer(made, value, attribute); break;
                    case "tag": made.Tag = Tags.Exists(value) ? value : throw new FormatException($"the project has no tag '{value}'"); break;
                    case "active" when value.StartsWith('{'): m_references.Add(At(attribute, () => Bind(made, nameof(SceneObject.SetActive), value, attribute))); break;
                    case "active": made.SetActive(bool.Parse(value)); break;
                    case "rect": ((RectTransform)made.Transform).Place(RectPlacement.Parse(value)); break;
                    case "position": made.Transform.LocalPosition = ValueReader.ReadVector3(value); break;
                    case "rotation": made.Transform.LocalEulerAngles = ValueReader.ReadVector3(value); break;
                    case "scale": made.Transform.LocalScale = value.Contains(' ', StringComparison.Ordinal) ? ValueReader.ReadVector3(value) : new Vector3(ValueReader.Numbers(value, 1)[0]); break;
                    default: SetOnTransform(made, attribute, value, given); break;
                }
            }
            catch (InvalidCastException)
            {
                throw new ContentException(m_file, attribute, $"{word}: '{made.Name}' is no interface element");
            }
            catch (Exception failure) when (failure is not ContentException)
            {
                throw new ContentException(m_file, attribute, $"{word}: {failure.Message}");
            }
        }
    }

    private void SetLayer(SceneObject made, string name, XAttribute where)
    {
        int layer = Layers.Find(name);
        if (layer < 0)
        {
            throw new ContentException(m_file, where, $"there is no layer '{name}'");
        }
        made.Layer = layer;
        foreach (Transform child in made.Transform.Children)
        {
            if (child.SceneObject.Layer == 0)
            {
                SetLayer(child.SceneObject, name, where);
            }
        }
    }

    /// <summary>Further words of an object belong to its transform, such as a rectangle's, unless they were parameters of its template.</summary>
    private void SetOnTransform(SceneObject made, XAttribute attribute, string value, Parameters? given)
    {
        string word = attribute.Name.LocalName;
        if (ComponentTypes.FindMember(made.Transform.GetType(), word) is { } member)
        {
            SetMember(made.Transform, member, value, attribute);
        }
        else if (given?.IsUsed(word) != true)
        {
            throw new ContentException(m_file, attribute, given is null
                ? $"an Object has no '{word}', only {string.Join(", ", s_objectWords)} and what its transform has"
                : $"the template has no parameter '{word}'");
        }
    }

    private void ReadComponent(XElement element, SceneObject owner, Parameters parameters)
    {
        Type type = ComponentTypes.Find(element.Name.LocalName) ?? throw new ContentException(m_file, element, $"there is no component {element.Name.LocalName}");
        Component component = owner.AddHeld(type);
        if (component is INamedElement named)
        {
            named.ElementName = element.Name.LocalName;
        }
        SetMembers(component, element, parameters);
    }

    /// <summary>Attributes hold single values; an element sets the list or the nested object that it names.</summary>
    private void SetMembers(object target, XElement element, Parameters parameters)
    {
        foreach (XAttribute attribute in element.Attributes())
        {
            if (Substitute(attribute.Value, parameters) is not { } value)
            {
                continue;
            }
            if (attribute.Name.LocalName == "id" && target is Component component)
            {
                Try(attribute, () => m_ids.Add(value, component));
            }
            else
            {
                SetMember(target, FindMember(target, attribute.Name.LocalName, attribute), value, attribute);
            }
        }
        foreach (XElement child in element.Elements())
        {
            MemberInfo member = FindMember(target, child.Name.LocalName, child);
            Try(child, () => Members.Set(target, member, NestedValues.Read(Members.TypeOf(member), child, m_file, (made, inner) => SetMembers(made, inner, parameters))));
        }
        if (target is IAfterLoad loaded)
        {
            m_references.Add(At(element, loaded.OnAfterLoad));
        }
    }

    private MemberInfo FindMember(object target, string name, XObject where) =>
        ComponentTypes.FindMember(target.GetType(), name) ?? throw new ContentException(m_file, where, $"{target.GetType().Name} has no '{name}'");

    private void SetMember(object owner, MemberInfo member, string text, XAttribute where)
    {
        Type type = Members.TypeOf(member);
        if (type.IsAssignableTo(typeof(IAuthoredEvent)))
        {
            m_references.Add(At(where, () => BindEvent(Members.Get(owner, member)!, text, where)));
        }
        else if (IsBinding(text) && type.IsAssignableTo(typeof(ISceneReference)))
        {
            m_references.Add(At(where, () => Refer((ISceneReference)Members.Get(owner, member)!, text, where)));
        }
        else if (IsBinding(text) && owner is Component component)
        {
            m_references.Add(At(where, () => Bind(component, member.Name, text, where)));
        }
        else if (text.StartsWith('#') && (Nullable.GetUnderlyingType(type) ?? type.GetElementType() ?? type) != typeof(Colour))
        {
            m_references.Add(At(where, () => Members.Set(owner, member, FindReferences(type, text, where))));
        }
        else
        {
            Try(where, () => Members.Set(owner, member, ValueReader.Read(type, text)));
        }
    }

    /// <summary>Whatever goes wrong with a value is told with its place in the file.</summary>
    private void Try(XObject where, Action set)
    {
        try
        {
            set();
        }
        catch (Exception failure) when (failure is not ContentException)
        {
            throw new ContentException(m_file, where, $"{(where as XAttribute)?.Name.LocalName ?? ((XElement)where).Name.LocalName}: {failure.Message}");
        }
    }

    /// <summary>References are set after the whole file is read; errors still name the file that they stand in.</summary>
    private Action At(XObject where, Action set)
    {
        (string file, Ids ids) = (m_file, m_ids);
        return () =>
        {
            (m_file, m_ids) = (file, ids);
            Try(where, set);
        };
    }

    /// <summary>Reads "#id", or several of them for a list.</summary>
    private object FindReferences(Type type, string text, XAttribute where)
    {
        string[] ids = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (!type.IsArray && !type.IsGenericType)
        {
            return FindReference(type, ids[0], where);
        }
        Type element = type.GetElementType() ?? type.GetGenericArguments()[0];
        var array = Array.CreateInstance(element, ids.Length);
        for (int i = 0; i < ids.Length; i++)
        {
            array.SetValue(FindReference(element, ids[i], where), i);
        }
        return type.IsArray ? array : Activator.CreateInstance(type, array)!;
    }

    private object FindReference(Type type, string id, XAttribute where)
    {
        object found = m_ids.Find(id.TrimStart('#')) ?? throw MistakeIn(id, where, $"there is nothing with the id '{id}'");
        SceneObject sceneObject = found as SceneObject ?? ((Component)found).SceneObject;
        object? fitting = type.IsInstanceOfType(found) ? found : type == typeof(SceneObject) ? sceneObject : FindComponent(sceneObject, type);
        return fitting ?? throw new ContentException(m_file, where, $"'{id}' is no {type.Name}");
    }

    /// <summary>Something is wrong with a word: told where it is written, since a template may have it from whoever uses it.</summary>
    private ContentException MistakeIn(string word, XAttribute where, string message)
    {
        (string file, XAttribute origin) = (m_file, where);
        for (Ids? ids = m_ids; !origin.Value.Contains(word, StringComparison.Ordinal) && ids?.Use is { } use; ids = ids.Outer)
        {
            (file, origin) = (ids.OuterFile, use.Attributes().FirstOrDefault(given => given.Value.Contains(word, StringComparison.Ordinal)) ?? origin);
        }
        return new ContentException(file, origin, message);
    }

    /// <summary>The first component of a type on an object, or else below it: a template's object stands for all that is in it.</summary>
    private static Component? FindComponent(SceneObject sceneObject, Type type) =>
        sceneObject.Components.FirstOrDefault(type.IsInstanceOfType) ?? sceneObject.Transform.Children.Select(child => FindComponent(child.SceneObject, type)).FirstOrDefault(found => found is not null);

    /// <summary>Reads "#id.Method" or "#id.Method(argument)", and several of them.</summary>
    private void BindEvent(object target, string text, XAttribute where)
    {
        foreach (string call in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Match match = CallPattern().Match(call);
            if (!match.Success)
            {
                throw MistakeIn(call, where, $"'{call}' should be #id.Method or #id.Method(argument)");
            }
            var component = FindComponentWith(match.Groups[1].Value, match.Groups[2].Value, where);
            MethodInfo method = AuthoredCall.FindMethod(component.GetType(), match.Groups[2].Value, match.Groups[4].Success)!;
            object? argument = match.Groups[4].Success && method.GetParameters() is [{ } parameter] ? ValueReader.Read(parameter.ParameterType, match.Groups[4].Value) : null;
            ((IAuthoredEvent)target).Add(new AuthoredCall(component, method.Name, argument));
        }
    }

    /// <summary>A text may begin with a place for a value instead: "{0} m".</summary>
    private static bool IsBinding(string text) => text is ['{', not (>= '0' and <= '9'), ..];

    /// <summary>Reads "{#id.Member}", or "{#id.Member[Key]}" for a value in a table. What may be switched off is bound from the object above it, which stays awake.</summary>
    private void Bind(EngineObject target, string member, string text, XAttribute where)
    {
        (EngineObject source, string name, Type binding, bool isInverted) = FindBindable(text, where);
        SceneObject owner = target is SceneObject switched ? switched.Transform.Parent?.SceneObject ?? throw new FormatException("an object without a parent cannot be bound") : ((Component)target).SceneObject;
        ((ISceneBinding)owner.AddHeld(binding)).Bind(source, name, target, member, isInverted);
    }

    private void Refer(ISceneReference reference, string text, XAttribute where)
    {
        (EngineObject source, string name, _, bool isInverted) = FindBindable(text, where);
        if (isInverted)
        {
            throw new FormatException("only controls take the opposite");
        }
        reference.PointTo(source, name);
    }

    private (EngineObject Source, string Name, Type Binding, bool IsInverted) FindBindable(string text, XAttribute where)
    {
        Match match = BindingPattern().Match(text);
        if (!match.Success)
        {
            throw MistakeIn(text, where, $"'{text}' should be {{#id.Member}} or {{!#id.Member}}");
        }
        var found = (EngineObject)FindReference(typeof(EngineObject), match.Groups[2].Value, where);
        string name = match.Groups[3].Value;
        IEnumerable<EngineObject> candidates = found is SceneObject sceneObject ? [.. sceneObject.Components, sceneObject] : [found];
        (EngineObject source, Type? binding) = candidates.Select(candidate => (candidate, ISceneBinding.ClassFor?.Invoke(candidate.GetType(), name))).FirstOrDefault(pair => pair.Item2 is not null);
        return (source, name, binding ?? throw MistakeIn(name, where, $"{(found is Component ? found.GetType().Name : $"'{match.Groups[2].Value}'")} has no bindable '{name}'"), match.Groups[1].Length > 0);
    }

    private Component FindComponentWith(string id, string method, XAttribute where)
    {
        var found = (EngineObject)FindReference(typeof(EngineObject), id, where);
        IEnumerable<Component> candidates = found is Component component ? [component] : ((SceneObject)found).Components;
        return candidates.FirstOrDefault(candidate => AuthoredCall.FindMethod(candidate.GetType(), method) is not null)
            ?? throw MistakeIn(method, where, $"'{id}' has no method {method}");
    }

    private static string? Text(XElement element, string attribute, Parameters parameters) =>
        (string?)element.Attribute(attribute) is { } text ? Substitute(text, parameters) : null;

    /// <summary>
    /// Puts a template's parameters in place of "$name"; what was not given is what stands after a bar: "$name|otherwise".
    /// Null when a value is still open, because a template is looked at without anybody who uses it.
    /// </summary>
    private static string? Substitute(string text, Parameters parameters)
    {
        if (!text.Contains('$', StringComparison.Ordinal))
        {
            return text;
        }
        bool isOpen = false;
        string result = ParameterPattern().Replace(text, match =>
        {
            string? value = parameters.Use(match.Groups[1].Value);
            isOpen |= value is null && !match.Groups[2].Success && parameters.AreOpen;
            return value ?? match.Groups[3].Value;
        });
        return isOpen ? null : result;
    }

    [GeneratedRegex(@"^#(\w+)\.(\w+)(\((.*)\))?$")]
    private static partial Regex CallPattern();

    [GeneratedRegex(@"^\{(!?)#(\w+)\.(\w+(?:\[\w+\])?)\}$")]
    private static partial Regex BindingPattern();

    [GeneratedRegex(@"\$(\w+)(\|([^$]*))?")]
    private static partial Regex ParameterPattern();

    /// <summary>What a Use gives to its template, and whether the template asked for it.</summary>
    private sealed class Parameters(bool areOpen = false)
    {
        private readonly Dictionary<string, string> m_given = [];
        private readonly HashSet<string> m_used = [];

        /// <summary>Whether others than these may still be given later.</summary>
        public bool AreOpen => areOpen;

        public string this[string name]
        {
            set => m_given[name] = value;
        }

        public string? Use(string name)
        {
            m_used.Add(name);
            return m_given.GetValueOrDefault(name);
        }

        public bool IsUsed(string name) => m_used.Contains(name);
    }

    /// <summary>What "#id" leads to: first in the template itself, then in the file that uses it.</summary>
    private sealed class Ids(Ids? outer = null, string outerFile = "", XElement? use = null)
    {
        private readonly Dictionary<string, EngineObject> m_objects = [];

        public Ids? Outer => outer;

        public string OuterFile => outerFile;

        /// <summary>The element that put the template in its place; null for what stands in the scene itself.</summary>
        public XElement? Use => use;

        public void Add(string id, EngineObject value)
        {
            if (!m_objects.TryAdd(id, value))
            {
                throw new FormatException($"'{id}' stands in this file twice");
            }
        }

        public EngineObject? FindOwn(string id) => m_objects.GetValueOrDefault(id);

        public EngineObject? Find(string id) => m_objects.GetValueOrDefault(id) ?? outer?.Find(id);
    }
}
