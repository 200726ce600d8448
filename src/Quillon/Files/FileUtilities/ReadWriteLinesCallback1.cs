/*
 * Changes the given list in place, since Rewrite saves that list.
 */
namespace Quillon.Files;

public delegate void ReadWriteLinesCallback1(List<string> lines);
