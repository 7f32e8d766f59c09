namespace Corvane;

/// <summary>What a goal yields for others, such as driftwood for a bridge. It exists on its expedition only.</summary>
public class ExpeditionItem
{
    public Icon icon = new();

    [KeyGeneration("[rootType].[rootName].X[fileid].item")]
    public Lkey caption = new();

    [KeyGeneration("[rootType].[rootName].X[fileid].item.desc")]
    public Lkey description = new();

    /// <summary>Nothing is yielded.</summary>
    public bool Empty => icon.IsNull();

    public bool Validate(out string? error)
    {
        error = caption.EmptyKey ? "Не задан ключ локализации в параметре caption"
            : Empty ? "Не задана иконка"
            : null;
        return error is null;
    }
}
