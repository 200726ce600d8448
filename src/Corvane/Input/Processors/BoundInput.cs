using Corvane.Input.Bindings;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Sources;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Reads all bindings of one kind, such as those of keys, from the binding sets in each frame.</summary>
public abstract class BoundInput<TBinding>
{
    private List<GameInputBinding> m_sets = [];

    /// <summary>Where the devices are read; there from the first binding on.</summary>
    protected SourceController Source { get; private set; } = null!;

    public void Shutdown() => m_sets = [];

    public void Update()
    {
        foreach (GameInputBinding set in m_sets)
        {
            foreach (BindingData data in set.BindingData)
            {
                foreach (TBinding binding in BindingsOf(data))
                {
                    Read(set, data.GameInput, binding);
                }
            }
        }
    }

    /// <summary>Takes the binding sets over, and notes the picture of what each game input is bound to.</summary>
    protected void Bind(GeneratedGlyphMap glyphs, SourceController source, List<GameInputBinding> sets, Func<TBinding, InputType, Sprite?> glyphOf)
    {
        (Source, m_sets) = (source, sets);
        foreach (GameInputBinding set in sets)
        {
            foreach (BindingData data in set.BindingData)
            {
                BindingsOf(data).ForEach(binding => glyphs.Add(data.GameInput, set.BindingInputType, glyphOf(binding, set.BindingInputType)));
            }
        }
    }

    protected abstract List<TBinding> BindingsOf(BindingData data);

    protected abstract void Read(GameInputBinding set, GameInput gameInput, TBinding binding);
}
