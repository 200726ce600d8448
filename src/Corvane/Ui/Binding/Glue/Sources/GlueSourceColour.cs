namespace Corvane.Ui.Binding;

/// <summary>A colour that stands in the document, written like those of scene files: <c>{"Colour": "#FFCC00"}</c>.</summary>
public sealed class GlueSourceColour(Colour value) : GlueSourceConstant<Colour>(value)
{
    public static GlueSourceColour ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Engine.Colour.Parse(Read<JSONCtorArgs>(jsonCtorArgs).Colour));

    public sealed class JSONCtorArgs
    {
        public string Colour = "";
    }
}
