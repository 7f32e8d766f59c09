using System.Reflection;

namespace Engine;

/// <summary>Finds assets by name in the mounted packs; the pack mounted last wins.</summary>
public sealed class AssetStore
{
    /// <summary>Of an entry that names the builder of a scene.</summary>
    public const string SceneEnding = ".scene.json";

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
            new ModelFormat(), new AtlasFormat(), new SoundFormat(), new FontFormat(), new DataFormat(".data.json", assemblies),
            new TemplateFormat(".template.json"), new TemplateFormat(SceneEnding),
            new PictureFormat(".png"), new PictureFormat(".jpg"),
            new ShaderFormat(), new MaterialFormat(),
        ];
    }

    /// <summary>Asked for what no mounted pack has. It serves all apps of the process, one after another.</summary>
    public static IPackFinder? Finder { get; set; }

    /// <summary>What the app came with: the folder of <see cref="AppOptions.ContentFolder"/>, mounted at the start. Null when there is none.</summary>
    public AssetPack? Content { get; private set; }

    /// <summary>The folder itself. Null when there is none.</summary>
    public string? ContentPath { get; private set; }

    /// <summary>Adds a source of assets. Disposing the pack disposes what was loaded from it.</summary>
    /// <param name="source">Its files.</param>
    /// <param name="formats">Kinds of files that only this source has.</param>
    public AssetPack Mount(IAssetSource source, params ReadOnlySpan<AssetFormat> formats)
    {
        var pack = new AssetPack(this, source, [.. formats, .. _formats]);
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
        return _templates.Find(name) != null || Finder?.Has(name) == true;
    }

    /// <summary>Names of all builders in code.</summary>
    public IEnumerable<string> Templates => _templates.Names;

    /// <summary>A builder in code that needs no data. Null when none has the name.</summary>
    public ObjectTemplate? FindBuilder(string name) => _templates.Find(name) is { Record: null } ? new TemplateEntry(name, null) { Name = name } : null;

    /// <summary>Runs a template and gives its tree loose, with all it needs loaded. Place it, set it up, then add it.</summary>
    /// <remarks>The name may be that of an entry in a pack, of a builder in code, or of a model, which is then built as it is.</remarks>
    public async Task<SceneObject> BuildAsync(string template)
    {
        if (await TryLoadAsync<TemplateEntry>(template) is { } entry)
            return await entry.BuildAsync();
        if (_templates.Find(template) is { } builder)
            return await builder.Build(null);
        return (await TryLoadAsync<Model>(template) ?? throw new AssetException(template, "there is no template or model of this name.")).Build();
    }

    /// <summary>The same for something that is there already, and gets it as a child. Null when it is gone by then.</summary>
    public async Task<SceneObject?> BuildAsync(string template, SceneObject parent)
    {
        var built = await BuildAsync(template);
        if (!parent.IsDestroyed)
            return parent.AddChild(built);
        built.Destroy();
        return null;
    }

    internal void MountContent(string folder)
    {
        try
        {
            ContentPath = ContentFolder.Find(folder);
            Content = Mount(new FolderSource(ContentPath));
        }
        catch (DirectoryNotFoundException exception)
        {
            Log.Warning(exception.Message);
        }
    }

    internal Template Builder(TemplateEntry entry) =>
        _templates.Find(entry.Template) ?? throw new AssetException(entry.Name, $"no builder is called '{entry.Template}'.");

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
            {
                Finder?.Keep(name);
                return asset;
            }
        return Finder != null && await Finder.FindAsync(name) is { } found ? await found.TryLoadAsync<T>(name) : null;
    }

    AssetException Missing<T>(string name) =>
        new(name, Has(name) ? $"there is no {typeof(T).Name} of this name, or it isn't loaded yet." : "no mounted pack has it.");
}
