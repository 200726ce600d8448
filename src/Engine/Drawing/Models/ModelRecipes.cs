using System.Collections.Concurrent;
using System.Globalization;
using System.Xml.Linq;

namespace Engine;

/// <summary>Builds models from recipes of simple solids. Groups with an id become nodes of their own, so that they can move.</summary>
public sealed class ModelRecipes
{
    private static readonly string[] s_partWords = ["part", "at", "turn", "scale", "mirror", "repeat", "step", "spin", "id"];

    private readonly Dictionary<string, XElement> m_models = [];
    private readonly Dictionary<string, string> m_files = [];

    /// <summary>The contact shade of what was built, the same in all colours.</summary>
    private readonly ConcurrentDictionary<(string, ModelOptions), Lazy<float[]>> m_shades = [];

    public IReadOnlyCollection<string> Names => m_models.Keys;

    public void Load(string path)
    {
        foreach (XElement model in ContentFile.Load(path).Elements())
        {
            string name = (string?)model.Attribute("name") ?? throw new ContentException(path, model, "the name is missing");
            if (model.Name.LocalName != "Model" || !m_models.TryAdd(name, model))
            {
                throw new ContentException(path, model, model.Name.LocalName == "Model" ? $"there is a second model '{name}'" : $"expected a Model, not {model.Name.LocalName}");
            }
            m_files[name] = path;
        }
    }

    public ModelData Build(string name, ModelOptions? options = null)
    {
        XElement model = m_models.GetValueOrDefault(name) ?? throw new ArgumentException($"There is no model '{name}'", nameof(name));
        options ??= new ModelOptions();
        var build = new Construction(this, options, name);
        build.Children(model, Matrix4x4.Identity, 0, build.Slots(model, build.GivenColours()));
        ContactShade.Apply(build.Model, m_shades.GetOrAdd((name, options.Shape), _ => new Lazy<float[]>(() => ContactShade.Measure(build.Model, build.Casts, options.IsOnGround))).Value);
        if (options.Tolerance > 0)
        {
            foreach (ModelNode node in build.Model.Nodes)
            {
                MeshThinning.Apply(node, options.Tolerance);
                node.ShareCorners();
            }
        }
        return build.Model;
    }

    private static Vector3 Hex(string text) => Colour.Parse(text) is var c ? new Vector3(c.R, c.G, c.B) : default;

    /// <summary>One model under construction.</summary>
    private sealed class Construction(ModelRecipes recipes, ModelOptions options, string name)
    {
        private readonly float m_detail = options.Detail;

        /// <summary>The model that is being built, and the parts in it that lead to the element at hand.</summary>
        private readonly List<string> m_inside = [name];

        public ModelData Model { get; } = new() { Nodes = { new ModelNode { Name = "root" } } };

        /// <summary>For each node's triangles: whether they shade what is near.</summary>
        public List<List<bool>> Casts { get; } = [[]];

        public Dictionary<string, Vector3> GivenColours() => options.Colours.ToDictionary(colour => colour.Key, colour => Hex(colour.Value));

        /// <summary>A part's own colours, replaced by those of the same name from whoever uses it.</summary>
        public Dictionary<string, object> Slots(XElement model, IEnumerable<KeyValuePair<string, Vector3>> given)
        {
            var slots = new Dictionary<string, object>();
            foreach (string slot in ((string?)model.Attribute("colours") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] parts = slot.Split(':');
                slots[parts[0]] = parts.Length == 2 ? Hex(parts[1]) : throw new ContentException(File, model, $"'{slot}' should be a name and a colour, as in main:#FFFFFF");
            }
            foreach ((string name, Vector3 colour) in given)
            {
                slots[name] = colour;
            }
            slots["finish"] = options.Finish ?? (string?)model.Attribute("finish") ?? "satin";
            return slots;
        }

        public void Children(XElement parent, Matrix4x4 place, int node, Dictionary<string, object> slots)
        {
            foreach (XElement element in parent.Elements())
            {
                try
                {
                    Element(element, place, node, slots);
                }
                catch (Exception failure) when (failure is not ContentException)
                {
                    throw new ContentException(File, element, failure.Message);
                }
            }
        }

        private string File => recipes.m_files[m_inside[^1]];

        private void Element(XElement element, Matrix4x4 place, int node, Dictionary<string, object> slots)
        {
            var words = new Words(element);
            switch (element.Name.LocalName)
            {
                case "Group" when words.Text("id") is { } id:
                    MovingGroup(element, words, id, place, node, slots);
                    break;
                case "Group":
                    foreach (Matrix4x4 own in Places(words))
                    {
                        Children(element, own * place, node, slots);
                    }
                    break;
                case "Use":
                    UsePart(element, words, place, node, slots);
                    break;
                default:
                    Put(element.Name.LocalName, words, Places(words), place, node, slots);
                    break;
            }
            if (m_detail >= 1 && element.Name.LocalName != "Use" && words.Unknown is { } unknown)
            {
                throw new InvalidDataException($"{element.Name.LocalName} has no '{unknown}'");
            }
        }

        /// <summary>
        /// Nodes stand on the model's root, so that they need no parent with a mesh; mirrored ones get a name of their own. A group that says nothing but the id
        /// of one that is there already adds to it.
        /// </summary>
        private void MovingGroup(XElement element, Words words, string id, Matrix4x4 place, int node, Dictionary<string, object> slots)
        {
            if (element.Attributes().Count() == 1 && Model.Nodes.FindIndex(one => one.Name == id && one.Parent == node) is >= 0 and int same)
            {
                Children(element, Matrix4x4.Identity, same, slots);
                return;
            }
            int copy = 0;
            foreach (Matrix4x4 own in Places(words))
            {
                Matrix4x4 full = own * place;
                bool mirrored = full.GetDeterminant() < 0;
                Matrix4x4 flip = mirrored ? Matrix4x4.CreateScale(-1, 1, 1) : Matrix4x4.Identity;
                Matrix4x4.Decompose(flip * full, out Vector3 scale, out Quaternion rotation, out Vector3 position);
                Model.Nodes.Add(new ModelNode { Name = copy++ == 0 ? id : id + "_mirrored", Parent = node, Position = position, Rotation = rotation, Scale = scale });
                Casts.Add([]);
                Children(element, flip, Model.Nodes.Count - 1, slots);
            }
        }

        private void UsePart(XElement element, Words words, Matrix4x4 place, int node, Dictionary<string, object> slots)
        {
            string name = words.Text("part") ?? throw new InvalidDataException("Use lacks part");
            if (name[0] == '$' && !options.Parts.TryGetValue(name[1..], out name!))
            {
                return;
            }
            XElement part = recipes.m_models.GetValueOrDefault(name) ?? throw new InvalidDataException($"there is no part '{name}'");
            var given = slots.Where(slot => slot.Value is Vector3).ToDictionary(slot => slot.Key, slot => (Vector3)slot.Value);
            foreach (XAttribute attribute in element.Attributes().Where(attribute => !s_partWords.Contains(attribute.Name.LocalName)))
            {
                given[attribute.Name.LocalName] = ColourOf(attribute.Value, slots);
            }
            if (m_inside.Contains(name))
            {
                throw new InvalidDataException($"'{name}' holds itself");
            }
            m_inside.Add(name);
            foreach (Matrix4x4 own in Places(words))
            {
                Children(part, own * place, node, Slots(part, given));
            }
            m_inside.RemoveAt(m_inside.Count - 1);
        }

        /// <summary>Copies: repeated, each moved by step and turned by spin about the parent's origin, then mirrored.</summary>
        private static IEnumerable<Matrix4x4> Places(Words words)
        {
            Matrix4x4 one = Place(words.Vector("at", default), words.Vector("turn", default), words.Vector("scale", Vector3.One));
            Vector3 step = words.Vector("step", default), spin = words.Vector("spin", default);
            float repeat = words.Number("repeat", 1);
            for (int i = 0; i < (repeat is >= 1 and <= 1000 ? repeat : throw new InvalidDataException($"{repeat} copies cannot be")); i++)
            {
                Matrix4x4 copy = one * Place(step * i, spin * i, Vector3.One);
                yield return copy;
                if (words.Text("mirror") is { } mirror)
                {
                    yield return copy * Matrix4x4.CreateScale(mirror == "x" ? new Vector3(-1, 1, 1) : new Vector3(1, 1, -1));
                }
            }
        }

        private static Matrix4x4 Place(Vector3 at, Vector3 turn, Vector3 scale) =>
            Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(Maths.Euler(turn)) * Matrix4x4.CreateTranslation(at);

        /// <summary>A slot or #RRGGBB, with *0.8 for darker and *1.2 for lighter.</summary>
        private static Vector3 ColourOf(string text, Dictionary<string, object> slots)
        {
            string[] parts = text.Split('*');
            Vector3 colour = parts[0].StartsWith('#') ? Hex(parts[0]) : (Vector3)(slots.GetValueOrDefault(parts[0]) ?? throw new InvalidDataException($"there is no colour '{text}'"));
            return parts.Length == 1 ? colour : Vector3.Min(colour * float.Parse(parts[1], CultureInfo.InvariantCulture), Vector3.One);
        }

        private void Put(string solid, Words words, IEnumerable<Matrix4x4> places, Matrix4x4 parent, int node, Dictionary<string, object> slots)
        {
            Surface surface = new SolidReader(words, m_detail).Read(solid);
            bool isBox = solid == "Box";
            float rough = words.Number("rough", 0), grain = words.Number("grain", 3);
            if (rough > 0)
            {
                surface.Map(p => p + (Solids.Normal(p) * rough * Noise.At(p.X * grain, p.Y * grain, p.Z * grain)), n => n);
            }
            if (rough > 0 || words.Text("facet") is not null)
            {
                surface = surface.Facets();
            }
            Vector3 colour = ColourOf(words.Text("colour") ?? "main", slots);
            Vector3? bottom = words.Text("fade") is { } fade ? ColourOf(fade, slots) : null, stripe = words.Text("stripe") is { } other ? ColourOf(other, slots) : null;
            Finish finish = Enum.Parse<Finish>(words.Text("finish") ?? (string)slots["finish"], ignoreCase: true);
            float low = surface.Points.Min(p => p.Y), high = surface.Points.Max(p => p.Y);
            float smallest = words.Text("keep") == "true" ? 0 : m_detail < 0.5f ? 0.2f : m_detail < 0.7f ? 0.11f : 0;
            foreach (Matrix4x4 own in places)
            {
                Matrix4x4 place = own * parent;
                Vector3[] points = [.. surface.Points.Select(p => Vector3.Transform(p, place))];
                float[] size = SortedSize(points);
                if (size[2] < Math.Max(options.Smallest, smallest) || (isBox && m_detail < 0.3f && size[1] < 0.15f))
                {
                    continue;                                       // from afar nobody misses it
                }
                ModelNode target = Model.Nodes[node];
                int first = target.Vertices.Count;
                bool flip = place.GetDeterminant() < 0;
                for (int i = 0; i < points.Length; i++)
                {
                    Vector3 paint = surface.Stripes?[i] == true && stripe is { } s ? s
                        : bottom is { } b ? Vector3.Lerp(b, colour, (surface.Points[i].Y - low) / (high - low is > 0 and var h ? h : 1)) : colour;
                    target.Vertices.Add(new MeshVertex(points[i], TurnNormal(surface.Normals[i], place), paint, (byte)finish));
                }
                for (int i = 0; i < surface.Triangles.Count; i += 3)
                {
                    target.Triangles.Add(first + surface.Triangles[i]);
                    target.Triangles.Add(first + surface.Triangles[i + (flip ? 2 : 1)]);
                    target.Triangles.Add(first + surface.Triangles[i + (flip ? 1 : 2)]);
                    Casts[node].Add(size[1] > 0.2f && finish != Finish.Glow);
                }
            }
        }

        private static float[] SortedSize(Vector3[] points)
        {
            Vector3 low = points.Aggregate(Vector3.Min), high = points.Aggregate(Vector3.Max), size = high - low;
            float[] sorted = [size.X, size.Y, size.Z];
            Array.Sort(sorted);
            return sorted;
        }

        /// <summary>Cofactors keep normals right under uneven and mirrored scale.</summary>
        private static Vector3 TurnNormal(Vector3 n, in Matrix4x4 m)
        {
            var x = new Vector3(m.M11, m.M12, m.M13);
            var y = new Vector3(m.M21, m.M22, m.M23);
            var z = new Vector3(m.M31, m.M32, m.M33);
            Vector3 turned = (Vector3.Cross(y, z) * n.X) + (Vector3.Cross(z, x) * n.Y) + (Vector3.Cross(x, y) * n.Z);
            return Solids.Normal(turned * (m.GetDeterminant() < 0 ? -1 : 1));
        }
    }

    /// <summary>The attributes of an element of a recipe.</summary>
    internal sealed class Words(XElement element)
    {
        /// <summary>Whatever has an id may be named in it for the readers of the recipe.</summary>
        private readonly HashSet<string> m_known = ["id"];

        /// <summary>An attribute for which nobody has asked, or null.</summary>
        public string? Unknown => element.Attributes().Select(attribute => attribute.Name.LocalName).FirstOrDefault(word => !m_known.Contains(word));

        public string? Text(string word)
        {
            m_known.Add(word);
            return (string?)element.Attribute(word);
        }

        public float Number(string word, float otherwise) => List(word) switch
        {
            [] => otherwise,
            [var number] => number,
            _ => throw new InvalidDataException($"{word} should be one number"),
        };

        /// <summary>Three numbers, or one for all three.</summary>
        public Vector3 Vector(string word, Vector3 otherwise) => List(word) switch
        {
            [] => otherwise,
            [var number] => new Vector3(number),
            [var x, var y, var z] => new Vector3(x, y, z),
            _ => throw new InvalidDataException($"{word} should be three numbers, or one"),
        };

        public float[] List(string word) => Text(word) is not { } text ? []
            : [.. text.Split([' ', ',', '\n', '\t'], StringSplitOptions.RemoveEmptyEntries).Select(number => Finite(number, word))];

        private static float Finite(string text, string word) =>
            float.TryParse(text, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : throw new InvalidDataException($"{word}: '{text}' is no number");
    }
}
