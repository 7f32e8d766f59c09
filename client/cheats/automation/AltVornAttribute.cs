namespace Cheats;

/// <summary>A command of <see cref="AltCommands"/>.</summary>
/// <param name="description">What <see cref="AltCommands.Help"/> says about it.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AltVornAttribute(string description) : Attribute
{
    public string Description => description;
}
