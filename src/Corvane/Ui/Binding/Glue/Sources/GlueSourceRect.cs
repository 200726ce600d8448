namespace Corvane.Ui.Binding;

/// <summary>A rectangle that stands in the document: <c>{"Rect": {"X": 0, "Y": 0, "Width": 4, "Height": 3}}</c>.</summary>
public sealed class GlueSourceRect(Rect value) : GlueSourceConstant<Rect>(value)
{
    public static GlueSourceRect ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).Rect);

    public sealed class JSONCtorArgs
    {
        public Rect Rect;
    }
}
