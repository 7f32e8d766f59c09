namespace Corvane.Gui;

/// <summary>The colours that formatted texts can refer to by name.</summary>
public enum TextFieldColor
{
    none, aqua, black, blue, brown, cyan, darkblue, fuchsia, green, grey, lightblue, lime,
    magenta, maroon, navy, olive, orange, purple, red, silver, teal, white, yellow,
}
