namespace Corvane;

/// <summary>Servers run the module's requests only where their host lets developers bend the rules.</summary>
/// <seealso cref="SharedLogicCore.AllowsCheats"/>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DevelopersOnlyAttribute : Attribute;
