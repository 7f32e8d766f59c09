namespace Corvane;

/// <summary>One task of a quest.</summary>
public abstract class QuestStep : GameItemComponent
{
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey caption = new();

    public Icon icon = new();
}
