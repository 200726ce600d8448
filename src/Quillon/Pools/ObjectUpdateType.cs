/*
 * Tells two opposite changes apart; Enable is 0, hence the default.
 */
namespace Quillon;

public enum ObjectUpdateType { Enable, Disable }
