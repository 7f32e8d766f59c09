using System.Reflection;

namespace Engine;

/// <summary>Finds assets by name in all mounted packs. A loaded asset takes precedence, otherwise the pack that was mounted last.</summary>
/// <remarks>
/// Objects are built from templates. A template is a class or method that is registered with <see cref="TemplateAttribute"/> (a builder), an entry in
/// a pack that names a builder and adds data for it, or simply a 3D model.
/// </remarks>
public sealed class AssetStore
{
    public const string SceneEnding = ".scene.json";

    readonly List<AssetPack> _packs = [];
    readonly TemplateRegistry _templates;
    readonly List<AssetFormat> _formats;

    /// <param name="assemblies">The assemblies that are searched for templates and for subclasses of <see cref="DataAsset"/>.</param>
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

    /// <summary>The finder, which mounts further packs when they are needed, or null. All apps that a process runs one after another share it.</summary>
    public static IPackFinder? Finder { get; set; }

    /// <summary>The pack with the app's own content, from the folder <see cref="AppOptions.ContentFolder"/>. Null if that folder doesn't exist.</summary>
    public AssetPack? Content { get; private set; }

    /// <summary>The path of the folder with the app's own content. Null if it doesn't exist.</summary>
    public string? ContentPath { get; private set; }

    /// <summary>Adds a source of assets. To remove it, dispose the returned pack; this also disposes all assets that were loaded from it.</summary>
    /// <param name="source">The source, such as a folder.</param>
    /// <param name="formats">Additional file formats that only this source uses.</param>
    public AssetPack Mount(IAssetSource source, params ReadOnlySpan<AssetFormat> formats)
    {
        var pack = new AssetPack(this, source, [.. formats, .. _formats]);
        _packs.Add(pack);
        return pack;
    }

    /// <summary>Returns an asset and loads it first if necessary. Files are read on a worker thread.</summary>
    /// <remarks>Simultaneous requests for an asset share one load. An <see cref="AssetException"/> tells why an asset can't be loaded.</remarks>
    public async Task<T> LoadAsync<T>(string name) where T : Asset => Find<T>(name) ?? await TryLoadAsync<T>(name) ?? throw Missing<T>(name);

    /// <summary>Returns an asset that is already loaded, otherwise null.</summary>
    public T? Find<T>(string name) where T : Asset
    {
        for (int i = _packs.Count - 1; i >= 0; i--)
            if (_packs[i].Find<T>(name) is { } asset)
                return asset;
        return null;
    }

    /// <summary>Returns an asset that must already be loaded, such as an icon or a font. Throws if the asset isn't loaded.</summary>
    public T Get<T>(string name) where T : Asset => Find<T>(name) ?? throw Missing<T>(name);

    public bool Has(string name)
    {
        foreach (var pack in _packs)
            if (pack.Has(name))
                return true;
        return _templates.Find(name) != null || Finder?.Has(name) == true;
    }

    /// <summary>The names of all classes and methods that are registered with <see cref="TemplateAttribute"/>.</summary>
    public IEnumerable<string> Templates => _templates.Names;

    /// <summary>Returns a template that builds objects with the class or method that <see cref="TemplateAttribute"/> registers under this name.</summary>
    /// <returns>The template. Null if no class or method has this name, or if the method needs data.</returns>
    public ObjectTemplate? FindBuilder(string name) => _templates.Find(name) is { DataType: null } ? new TemplateEntry(name, null) { Name = name } : null;

    /// <summary>Builds a new object from a template, with all its assets loaded. The object isn't in a scene yet; the caller adds it to one.</summary>
    /// <param name="template">The name of an entry in a pack, otherwise of a builder, otherwise of a model.</param>
    public async Task<SceneObject> BuildAsync(string template)
    {
        var entry = await TryLoadAsync<TemplateEntry>(template);
        if (entry != null)
            return await entry.BuildAsync();
        if (_templates.Find(template) is { } builder)
            return await builder.Build(null);
        var model = await TryLoadAsync<Model>(template) ?? throw new AssetException(template, "there is no template or model of this name.");
        return model.Build();
    }

    /// <summary>Builds a new object from a template and adds it to a parent. Returns null if the parent is destroyed in the meantime.</summary>
    public async Task<SceneObject?> BuildAsync(string template, SceneObject parent)
    {
        var built = await BuildAsync(template);
        if (!parent.IsDestroyed)
            return parent.AddChild(built);
        built.Destroy();
        return null;
    }

    internal LoadWatch Loads { get; } = new();

    internal void MountContent(string folder)
    {
        try
        {
            string path = ContentFolder.Find(folder);
            Content = Mount(new FolderSource(path));
            ContentPath = path;
        }
        catch (DirectoryNotFoundException exception)
        {
            Log.Warning(exception.Message);
        }
    }

    /// <summary>Returns the class or method that builds the objects of an entry.</summary>
    internal Template Builder(TemplateEntry entry) =>
        _templates.Find(entry.Template) ?? throw new AssetException(entry.Name, $"no builder is called '{entry.Template}'.");

    internal void Remove(AssetPack pack) => _packs.Remove(pack);

    internal void CloseAll()
    {
        while (_packs.Count > 0)
            _packs[^1].Dispose();
    }

    async Task<T?> TryLoadAsync<T>(string name) where T : Asset
    {
        // Loops over a copy, because packs may be mounted or removed while an asset is loading.
        foreach (var pack in _packs.AsEnumerable().Reverse().ToArray())
        {
            var asset = await pack.TryLoadAsync<T>(name);
            if (asset == null)
                continue;
            Finder?.MarkUsed(name);
            return asset;
        }
        if (Finder == null)
            return null;
        var found = await Finder.FindAsync(name);
        return found == null ? null : await found.TryLoadAsync<T>(name);
    }

    AssetException Missing<T>(string name) =>
        new(name, Has(name) ? $"there is no {typeof(T).Name} of this name, or it isn't loaded yet." : "no mounted pack has it.");
}
