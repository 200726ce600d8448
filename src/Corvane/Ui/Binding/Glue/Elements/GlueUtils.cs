using Quillon.Texts;

namespace Corvane.Ui.Binding;

/// <summary>Connects the elements of a glue graph.</summary>
public static class GlueUtils
{
    public static void Connect(IGlueSource source, IGlueTarget target, int sourceIndex, List<string>? errors)
    {
        source.ConnectTarget(target);
        target.ConnectSource(source, sourceIndex, errors);
    }

    /// <summary>The source as one of a type. In place of one that does not fit there is one that gives the type's usual value.</summary>
    public static IGlueSource<T> Cast<T>(IGlueSource source, List<string>? errors)
    {
        if (source is IGlueSource<T> fitting)
        {
            return fitting;
        }
        Report($"Unable to cast source to: {typeof(IGlueSource<T>).ConvertToCode()} A default value will be used.", errors);
        return new GlueSourceDefault<T>();
    }

    /// <summary>The value of an input, or the type's usual value while nothing is connected.</summary>
    public static T? GetValueSafe<T>(IGlueSource<T>? source) => source is null ? default : source.GetValue();

    /// <summary>Has an element do something. What goes wrong is told and stays with it.</summary>
    internal static void Try<T>(T element, Action<T> act) where T : IGlueElement
    {
        try
        {
            act(element);
        }
        catch (Exception failure)
        {
            QXOutput.LogError($"Error in glue element {element.GetType().ConvertToCode()}");
            QXOutput.LogException(failure);
        }
    }

    internal static void Report(string message, List<string>? errors)
    {
        if (errors is null)
        {
            QXOutput.LogError(message);
        }
        else
        {
            errors.Add(message);
        }
    }
}
