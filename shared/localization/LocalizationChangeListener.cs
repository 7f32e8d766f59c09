using System.Reflection;

namespace Corvane;

/// <summary>
/// Makes the texts that the code declares forget what they derived from the last language. The start-up scan of the
/// client hands them to <see cref="Collector"/>; after it, <see cref="Instance"/> is subscribed to the language.
/// </summary>
public sealed class LocalizationChangeListener : ILStringListener
{
    public static readonly LocalizationChangeListener Instance = new();
    public static readonly HashSet<ILkey> allStaticKeys = [];

    /// <summary>Always answers that it left the key as it was.</summary>
    public static bool Collector(ILkey key, FieldInfo field, object owner)
    {
        allStaticKeys.Add(key);
        return false;
    }

    /// <summary>Setting a key drops what was parsed under it.</summary>
    public void LstringChange()
    {
        foreach (var key in allStaticKeys)
            key.key = key.key;
    }
}
