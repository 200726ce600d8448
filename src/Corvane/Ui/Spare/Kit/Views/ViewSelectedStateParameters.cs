using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Whether something is selected from the start.</summary>
public sealed class ViewSelectedStateParameters(bool initialState) : ViewParameters
{
    public bool InitialState => initialState;
}
