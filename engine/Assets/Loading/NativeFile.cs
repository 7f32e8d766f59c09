using SkiaSharp;

namespace Engine;

static class NativeFile
{
    /// <summary>Reads a whole file into native memory.</summary>
    /// <remarks>SkiaSharp can also read a stream, but then a buffer as large as the file stays in the memory pool of each thread.</remarks>
    public static unsafe SKData Read(Stream file)
    {
        int size = checked((int)(file.Length - file.Position));
        var data = SKData.Create(size);
        try
        {
            file.ReadExactly(new Span<byte>((void*)data.Data, size));
            return data;
        }
        catch
        {
            data.Dispose();
            throw;
        }
    }
}
