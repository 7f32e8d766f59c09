namespace Cheats;

/// <summary>Marks a method of <see cref="AltCommands"/> that automated tests can call. "AltVorn" stands for these tests.</summary>
/// <param name="text">A description of the method, such as "Add money".</param>
/// <param name="isAction">Whether the text says what the method does. Otherwise, it explains the parameter.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AltVornAttribute(string text, bool isAction = true) : Attribute
{
    /// <summary>The text that <see cref="AltCommands.Help"/> shows behind an example call of the method, such as "Add money example".</summary>
    public string Description => isAction ? $"{text} example" : text;
}
