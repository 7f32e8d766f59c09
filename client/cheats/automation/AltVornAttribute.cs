namespace Cheats;

/// <summary>Marks a command of <see cref="AltCommands"/>.</summary>
/// <param name="description">The description in the list of <see cref="AltCommands.Help"/>.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AltVornAttribute(string description) : Attribute
{
    public string Description => description;
}
