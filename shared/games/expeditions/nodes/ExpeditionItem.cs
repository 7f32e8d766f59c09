namespace Corvane;

/// <summary>An item that one goal yields and other goals need, such as driftwood for a bridge. It exists only on its expedition.</summary>
public class ExpeditionItem
{
    public Icon icon = new();

    [KeyGeneration("[rootType].[rootName].X[fileid].item")]
    public Lkey caption = new();

    [KeyGeneration("[rootType].[rootName].X[fileid].item.desc")]
    public Lkey description = new();

    /// <summary>Whether this is only a placeholder without an icon, because the goal yields no item.</summary>
    public bool Empty => icon.IsNull();

    public bool Validate(out string? error)
    {
        error = caption.EmptyKey ? "Не задан ключ локализации в параметре caption"
            : Empty ? "Не задана иконка"
            : null;
        return error is null;
    }
}
