using Corvane.Input.Mapping;
using Corvane.Meta.LiveEvents;
using Quillon.Graphs;
using Tarvo.Enums;

namespace Corvane.Ui.Binding;

/// <summary>Makes the elements that documents name, and connects them. Documents can name nothing but these.</summary>
public static class GlueClassFactory
{
    private static readonly Dictionary<string, JSONFactoryClass> s_nodeLookup = [];
    private static readonly Dictionary<string, JSONFactoryClass> s_sourceLookup = [];
    private static readonly Dictionary<string, JSONFactoryClass> s_targetLookup = [];

    private static readonly Dictionary<string, Type> s_types = new()
    {
        ["bool"] = typeof(bool),
        ["int"] = typeof(int),
        ["float"] = typeof(float),
        ["string"] = typeof(string),
        ["object"] = typeof(object),
        ["Enum"] = typeof(Enum),
        ["Colour"] = typeof(Colour),
        ["Gradient"] = typeof(Gradient),
        ["Material"] = typeof(Material),
        ["Sprite"] = typeof(Sprite),
        ["Vector2"] = typeof(Vector2),
        ["Vector3"] = typeof(Vector3),
        ["Vector4"] = typeof(Vector4),
        ["Rect"] = typeof(Rect),
        ["AnimationClip"] = typeof(AnimationClip),
        ["AnimationCurve"] = typeof(AnimationCurve),
        ["EngineObject"] = typeof(EngineObject),
        [nameof(InputType)] = typeof(InputType),
        [nameof(EventInstanceStates)] = typeof(EventInstanceStates),
    };

    static GlueClassFactory()
    {
        foreach (Type type in typeof(GlueClassFactory).Assembly.GetTypes().Where(type => type.IsAssignableTo(typeof(IGlueElement))))
        {
            // a node is a source and a target, too, and must count as neither
            _ = JSONClassFactory.TryCacheFactoryType<IGlueNode>(s_nodeLookup, type)
                || JSONClassFactory.TryCacheFactoryType<IGlueSource>(s_sourceLookup, type)
                || JSONClassFactory.TryCacheFactoryType<IGlueTarget>(s_targetLookup, type);
        }
    }

    /// <summary>Builds a graph. What is wrong in it is told, and the rest works.</summary>
    public static void Construct(GlueRuntime runtime, JSONGlue jsonGlue, List<string>? errors)
    {
        if (jsonGlue.Sources.Count == 0 || jsonGlue.Targets.Count == 0)
        {
            GlueUtils.Report("No Sources and/or Targets are present.", errors);
            return;
        }
        var made = new Dictionary<string, IGlueElement>();
        Build<IGlueSource>(jsonGlue.Sources, s_sourceLookup, runtime.AddSource);
        Build<IGlueNode>(jsonGlue.Nodes, s_nodeLookup, runtime.AddNode);
        Build<IGlueTarget>(jsonGlue.Targets, s_targetLookup, runtime.AddTarget);
        GlueDebug.TrackRuntime(runtime, made);
        foreach (JSONGlueConnection connection in jsonGlue.Connections)
        {
            if (made.GetValueOrDefault(connection.Source) is not IGlueSource source)
            {
                GlueUtils.Report($"Unable to get IGlueSource for Guid: {connection.Source}", errors);
            }
            else if (made.GetValueOrDefault(connection.Target) is not IGlueTarget target)
            {
                GlueUtils.Report($"Unable to get IGlueTarget for Guid: {connection.Target}", errors);
            }
            else
            {
                GlueUtils.Connect(source, target, connection.SourceIndex, errors);
            }
        }

        void Build<T>(List<JSONGlueElement> elements, Dictionary<string, JSONFactoryClass> lookup, Action<T> add) where T : class, IGlueElement
        {
            foreach (JSONGlueElement element in elements)
            {
                try
                {
                    T one = JSONClassFactory.ConstructInstance<T>(lookup, element.Class, [runtime, element.CtorArgs], [.. element.GenericArguments.Select(FindType)])!;
                    made.Add(element.Guid, one);
                    add(one);
                }
                catch (Exception failure)
                {
                    GlueUtils.Report($"Construction error: Class: {element.Class}, CtorArgs: {element.CtorArgs}, Generic Args: {string.Join(", ", element.GenericArguments)}\nException log below:\n\n{failure.InnerException ?? failure}", errors);
                }
            }
        }
    }

    /// <summary>The type that documents and scenes call so, or null.</summary>
    internal static Type? FindType(string name) =>
        s_types.GetValueOrDefault(name) ?? (typeof(Rarities).Assembly.GetType($"{typeof(Rarities).Namespace}.{name}") is { IsEnum: true } enumeration ? enumeration : null);
}
