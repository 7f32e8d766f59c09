namespace Corvane.Client.Tests;

/// <summary>A player's saved profile, which tests can change while the game isn't running.</summary>
sealed class SavedProfile
{
    readonly ProfileFile _file;
    readonly ProfileData _data;

    public SavedProfile(string path)
    {
        _file = new(path);
        _data = _file.Read()!;
    }

    /// <summary>Changes a module of the profile. Does nothing if the change is null.</summary>
    public void Edit<T>(Action<T>? change) where T : Module<T>
    {
        if (change == null)
            return;
        var module = Serialization.Deserialize<T>(_data[typeof(T).Name]!.ToByteBuffer())!;
        change(module);
        _data[typeof(T).Name] = Serialization.Serialize(module).ToByteArray();
    }

    /// <summary>Writes the changes to the file.</summary>
    public void Save() => _file.Write(_data);
}
