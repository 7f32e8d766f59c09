namespace Corvane;

/// <summary>A configuration item that owns numbered components of one class.</summary>
public abstract class GameItemContainer<T> : GameItemContainer where T : GameItemComponent
{
    /// <summary>The components in the designer's order.</summary>
    public T[] elements = [];

    Dictionary<FileId, T> _byFileId = [];

    public override void Init()
    {
        base.Init();
        _byFileId = new(elements.Length);
        foreach (var element in elements)
        {
            if (element.fileId < 0)
                throw new ArgumentException($"{this}: a component has the negative number {(int)element.fileId}");
            element.SetOwner(this);
            _byFileId[element.fileId] = element;
        }
    }

    /// <summary>The component with that number, or none.</summary>
    public T? this[FileId fileId] => _byFileId.GetValueOrDefault(fileId);

    public override GameItemComponent? RawItem(FileId fileId) => this[fileId];

    public override Type ItemType => typeof(T);

    public override IReadOnlyList<GameItemComponent> rawElements => elements;

    internal override void SetElements(IEnumerable<GameItemComponent> components) => elements = [.. components.Cast<T>()];

    /// <summary>The components whose bit (their number modulo 32) is set.</summary>
    public IEnumerable<T> GetElementsByMask(int mask) =>
        elements.Where(element => (mask & (1 << ((int)element.fileId & 31))) != 0);
}
