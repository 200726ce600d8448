/*
 * Gets two separate lists, as a repeated path throws beforehand.
 */
namespace Quillon.Files;

public delegate void ReadWriteLinesCallback2(List<string> lines1, List<string> lines2);
