using System.Reflection;

namespace Corvane;

/// <summary>When the language changes, clears the cached translations of all texts that are declared in the client's code.</summary>
public sealed class LocalizationChangeListener : ILStringListener
{
    public static readonly LocalizationChangeListener Instance = new();
    public static readonly HashSet<ILkey> allStaticKeys = [];

    /// <summary>Adds a text to <see cref="allStaticKeys"/>.</summary>
    /// <returns>Whether the method has changed the text's key: always false.</returns>
    public static bool Collector(ILkey key, FieldInfo field, object owner)
    {
        allStaticKeys.Add(key);
        return false;
    }

    /// <summary>Sets each key again, because setting a key clears its cached translation.</summary>
    public void LstringChange()
    {
        foreach (var key in allStaticKeys)
            key.key = key.key;
    }
}
