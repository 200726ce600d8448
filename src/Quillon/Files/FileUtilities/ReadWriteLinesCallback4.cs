/*
 * Takes the lists in the order the paths were passed.
 */
namespace Quillon.Files;

public delegate void ReadWriteLinesCallback4(List<string> lines1, List<string> lines2, List<string> lines3, List<string> lines4);
