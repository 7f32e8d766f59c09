namespace Corvane;

/// <summary>Game data of which there is exactly one instance, and which consists of several elements.</summary>
/// <typeparam name="T">The derived class itself.</typeparam>
/// <typeparam name="TK">The type of the elements.</typeparam>
public abstract class ScriptableSingletonContainer<T, TK> : ScriptableSingleton<T> where T : ScriptableSingletonContainer<T, TK>
{
    public TK[] elements = [];
}
