using System.Reflection;

namespace Engine;

/// <summary>Finds assets by name in the mounted packs; the pack mounted last wins.</summary>
public sealed class AssetStore
{
    readonly List<AssetPack> _packs = [];
    readonly List<LoadProgress> _watching = [];
    readonly TemplateRegistry _templates;
    readonly List<AssetFormat> _formats;

    /// <param name="assemblies">Where builders and classes for data are looked for.</param>
    internal AssetStore(IReadOnlyList<Assembly> assemblies)
    {
        _templates = new(assemblies);
        _formats =
        [
            new ModelFormat(), new AtlasFormat(), new SoundFormat(), new FontFormat(), new TemplateFormat(), new DataFormat(assemblies),
            new PictureFormat(".png"), new PictureFormat(".jpg"),
            new ShaderFormat(), new MaterialFormat(),
        ];
    }

    /// <summary>What the app came with: the folder of <see cref="AppOptions.ContentFolder"/>, mounted at the start. Null when there is none.</summary>
    public AssetPack? Content { get; private set; }

    /// <summary>Teaches the store a further kind of file, for packs that are mounted later.</summary>
    public void Add(AssetFormat format) => _formats.Add(format);

    /// <summary>Adds a source of assets. Disposing the pack disposes what was loaded from it.</summary>
    public AssetPack Mount(IAssetSource source)
    {
        var pack = new AssetPack(this, source, _formats);
        _packs.Add(pack);
        return pack;
    }

    /// <summary>Reads and decodes on a worker; requests for the same asset share one load. Throws <see cref="AssetException"/> with the name and the reason.</summary>
    public async Task<T> LoadAsync<T>(string name) where T : Asset => Find<T>(name) ?? await TryLoadAsync<T>(name) ?? throw Missing<T>(name);

    /// <summary>The asset if it is loaded already.</summary>
    public T? Find<T>(string name) where T : Asset
    {
        for (int i = _packs.Count - 1; i >= 0; i--)
            if (_packs[i].Find<T>(name) is { } asset)
                return asset;
        return null;
    }

    /// <summary>The asset, which must be loaded already: icons, fonts and the UI kit are, from the start.</summary>
    public T Get<T>(string name) where T : Asset => Find<T>(name) ?? throw Missing<T>(name);

    public bool Has(string name)
    {
        foreach (var pack in _packs)
            if (pack.Has(name))
                return true;
        return _templates.Find(name) != null;
    }

    /// <summary>Names of all builders in code.</summary>
    public IEnumerable<string> Templates => _templates.Names;

    /// <summary>Runs a template and gives its tree loose, with all it needs loaded. Place it, set it up, then add it.</summary>
    /// <remarks>The name may be that of an entry in a pack, of a builder in code, or of a model, which is then built as it is.</remarks>
    public async Task<SceneObject> BuildAsync(string template)
    {
        if (await TryLoadAsync<TemplateEntry>(template) is { } entry)
            return await (_templates.Find(entry.Template) ?? throw new AssetException(template, $"no builder is called '{entry.Template}'.")).Build(entry);
        if (_templates.Find(template) is { } builder)
            return await builder.Build(null);
        return (await TryLoadAsync<Model>(template) ?? throw new AssetException(template, "there is no template or model of this name.")).Build();
    }

    internal void MountContent(string folder)
    {
        try
        {
            Content = Mount(new FolderSource(ContentFolder.Find(folder)));
        }
        catch (DirectoryNotFoundException exception)
        {
            Log.Warning(exception.Message);
        }
    }

    /// <summary>Tells how the loads get on that begin until the result is disposed.</summary>
    internal IDisposable Watch(IProgress<float> progress)
    {
        var watch = new LoadProgress(progress, _watching);
        _watching.Add(watch);
        return watch;
    }

    internal async Task Count(Task load)
    {
        LoadProgress[] watching = [.. _watching];
        foreach (var watch in watching)
            watch.Begin();
        try
        {
            await load;
        }
        finally
        {
            foreach (var watch in watching)
                watch.End();
        }
    }

    internal void Remove(AssetPack pack) => _packs.Remove(pack);

    internal void CloseAll()
    {
        while (_packs.Count > 0)
            _packs[^1].Dispose();
    }

    async Task<T?> TryLoadAsync<T>(string name) where T : Asset
    {
        // A copy of the list: packs may come and go while one loads.
        foreach (var pack in _packs.AsEnumerable().Reverse().ToArray())
            if (await pack.TryLoadAsync<T>(name) is { } asset)
                return asset;
        return null;
    }

    AssetException Missing<T>(string name) =>
        new(name, Has(name) ? $"there is no {typeof(T).Name} of this name, or it isn't loaded yet." : "no mounted pack has it.");
}
