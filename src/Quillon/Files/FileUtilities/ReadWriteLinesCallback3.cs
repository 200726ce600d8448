/*
 * Runs before any writing, so throwing here leaves files untouched.
 */
namespace Quillon.Files;

public delegate void ReadWriteLinesCallback3(List<string> lines1, List<string> lines2, List<string> lines3);
