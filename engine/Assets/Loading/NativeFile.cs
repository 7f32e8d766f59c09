using SkiaSharp;

namespace Engine;

static class NativeFile
{
    /// <summary>Reads a whole file into native memory. Reading by SkiaSharp leaves a buffer as large as the file in the pool of each thread.</summary>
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
