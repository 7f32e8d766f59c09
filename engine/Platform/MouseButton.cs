/*
 * Names three mouse buttons; Left is 0, the default value.
 */
namespace Engine;

public enum MouseButton { Left, Right, Middle }
