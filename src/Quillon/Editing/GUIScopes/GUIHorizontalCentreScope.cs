/*
 * Fixes GUICentreScope to the horizontal direction and passes isEnabled on unchanged.
 */
namespace Quillon.Editing;

public sealed class GUIHorizontalCentreScope(bool isEnabled) : GUICentreScope(isEnabled, isHorizontal: true);
