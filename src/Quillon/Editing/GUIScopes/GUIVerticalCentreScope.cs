/*
 * Fixes GUICentreScope to the vertical direction and passes isEnabled on unchanged.
 */
namespace Quillon.Editing;

public sealed class GUIVerticalCentreScope(bool isEnabled) : GUICentreScope(isEnabled, isHorizontal: false);
