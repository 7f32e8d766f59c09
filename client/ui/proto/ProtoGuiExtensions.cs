using System.Diagnostics.CodeAnalysis;

namespace Corvane.Gui;

public static class ProtoGuiExtensions
{
    /// <summary>The first component of its kind on the same object or below.</summary>
    public static bool TryGetChild<T>(this Component component, [NotNullWhen(true)] out T? value) where T : class
    {
        value = component.Object.GetBelow<T>();
        return value != null;
    }
}
