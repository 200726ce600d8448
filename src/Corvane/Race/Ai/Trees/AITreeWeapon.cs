using System.Collections;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>The tree that steers a kind of projectile.</summary>
public sealed record AITreeWeapon(Glimlet Weapon, AITreeFileWrapper AITreeFileWrapper);
