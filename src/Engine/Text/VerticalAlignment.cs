/*
 * Names the three upright placements; Top, being zero, is the default.
 */
namespace Engine;

public enum VerticalAlignment { Top, Middle, Bottom }
