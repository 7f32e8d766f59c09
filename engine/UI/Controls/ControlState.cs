/*
 * Lists the looks of a control; Control.Refresh checks Disabled before pointer states.
 */
namespace Engine;

public enum ControlState { Normal, Hovered, Pressed, Disabled }
