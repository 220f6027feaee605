/*
 * Holds no members, so Scenes finds nothing to list here.
 */
namespace Morvellan.Gallery;

public static class Popups { }
