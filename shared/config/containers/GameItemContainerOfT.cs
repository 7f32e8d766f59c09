namespace Corvane;

/// <summary>A record that consists of numbered components of type <typeparamref name="T"/>.</summary>
public abstract class GameItemContainer<T> : GameItemContainer, ISheetRowsContainer where T : GameItemComponent
{
    /// <summary>The components, in the order of the content files.</summary>
    public T[] elements = [];

    Dictionary<FileId, T> _byFileId = [];

    public override Type ItemType => typeof(T);

    public override IReadOnlyList<GameItemComponent> rawElements => elements;

    public virtual IEnumerable<object> SheetRows => elements;

    /// <summary>The component with the given number, or null if there is none.</summary>
    public T? this[FileId fileId] => _byFileId.GetValueOrDefault(fileId);

    public override GameItemComponent? RawItem(FileId fileId) => this[fileId];

    /// <summary>Returns the components whose bit is set in the mask. A component's bit is its number modulo 32.</summary>
    public IEnumerable<T> GetElementsByMask(int mask) =>
        elements.Where(element => (mask & (1 << ((int)element.fileId & 31))) != 0);

    public override void Init()
    {
        base.Init();
        var byFileId = new Dictionary<FileId, T>(elements.Length);
        foreach (var element in elements)
        {
            if (element.fileId < 0)
                throw new ArgumentException($"A component has the negative number {(int)element.fileId}");
            element.SetOwner(this);
            byFileId[element.fileId] = element;
        }
        _byFileId = byFileId;
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        foreach (var element in elements)
            Validation.ValidateFields(element, context, result, $"компонента <b>{element.fileId}</b>");
    }

    internal override void SetElements(IEnumerable<GameItemComponent> components) => elements = [.. components.Cast<T>()];
}
