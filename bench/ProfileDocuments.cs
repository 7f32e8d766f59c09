using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Configs;
using MongoDB.Bson;
using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;
using MongoDB.Bson.Serialization.Conventions;

namespace Corvane.Bench;

/// <summary>Compares our serializer with the class maps of the BSON library, on the same objects and bytes. Ours must not be slower.</summary>
[MemoryDiagnoser, GroupBenchmarksBy(BenchmarkLogicalGroupRule.ByCategory), CategoriesColumn]
public class ProfileDocuments
{
    readonly SampleProfile _profile = SampleProfile.Create();
    byte[] _document = [];

    [GlobalSetup]
    public void Prepare()
    {
        // Our serializer leaves out default values. The BSON library does so only with this convention.
        ConventionRegistry.Register("defaults", new ConventionPack { new IgnoreIfDefaultConvention(true) }, _ => true);
        _document = _profile.ToBson();
        if (!Serialization.Serialize(_profile).ToByteArray().AsSpan().SequenceEqual(_document))
            throw new InvalidOperationException("The two serializers write different documents, so they can't be compared.");
        Console.WriteLine($"{_document.Length / 1000} KB");
    }

    [Benchmark(Baseline = true), BenchmarkCategory("write")]
    public byte[] WriteWithClassMap() => _profile.ToBson();

    [Benchmark, BenchmarkCategory("write")]
    public IByteBuffer Write() => Serialization.Serialize(_profile);

    [Benchmark(Baseline = true), BenchmarkCategory("read")]
    public SampleProfile ReadWithClassMap() => BsonSerializer.Deserialize<SampleProfile>(_document);

    [Benchmark, BenchmarkCategory("read")]
    public SampleProfile Read() => Serialization.Deserialize<SampleProfile>(new ByteArrayBuffer(_document, isReadOnly: true))!;

    /// <summary>Reads a document into existing objects, as for each patch from the server.</summary>
    [Benchmark, BenchmarkCategory("read")]
    public object ReadOver() => Serialization.Populate(new ByteArrayBuffer(_document, isReadOnly: true), _profile, out _)!;
}
