/*
 * Checks that bundles and lossy pictures come back from their bytes, and that damaged ones are
 * refused instead of read wrongly. The tests on bundles work on a temporary file that belongs to
 * one test: Write or Bundle.Write fills it, a Bundle opened on it finds and reads the entries, and
 * Dispose deletes it at the end. ReadAll goes through the three assets that Write stores, so the
 * names in both must stay the same.
 */
using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests.Formats;

public sealed class BundleTests : IDisposable
{
    readonly string path = Path.GetTempFileName();

    public void Dispose() => File.Delete(path);

    /// <summary>
    /// In UTF-8 the last name takes 5 + 200 * 2 = 405 bytes, more than a single length byte could
    /// count.
    /// </summary>
    void Write() => Bundle.Write(path,
    [
        new("Images/a.png", AssetType.Picture, new Picture(2, 1, [1, 2, 3, 4, 5, 6, 7, 8]).ToBytes()),
        new("song.txt", AssetType.Text, "#BPM 150"u8.ToArray()),
        new("long/" + new string('ü', 200), AssetType.Data, [42]),
    ]);

    [Fact]
    public void A_lossy_picture_keeps_its_alpha_and_gets_no_fringe()
    {
        // An orange disc with a soft edge, on nothing.
        var pixels = Enumerable.Range(0, 64 * 64)
            .Select(i => Math.Clamp((24 - double.Hypot(i % 64 - 32, i / 64 - 32)) / 3, 0, 1))
            .SelectMany(alpha => new[] { 255, 128, 40, 255 }.Select(channel => (byte)Math.Round(channel * alpha))).ToArray();

        var read = Picture.FromBytes(new Picture(64, 64, pixels, Scale: 2) { IsLossy = true }.ToBytes());

        Assert.Equal(2, read.Scale);
        // Every fourth byte is alpha and must match exactly, while colours may be off by up to 20.
        Assert.All(pixels.Index(),
            value => Assert.InRange(Math.Abs(read.Pixels[value.Index] - value.Item), 0, value.Index % 4 == 3 ? 0 : 20));
    }

    [Fact]
    public void A_large_lossy_picture_comes_back_without_seams_and_a_cut_one_is_refused()
    {
        const int width = 1100, height = 1001;
        // Rows reach 1000 / 4 = 250 and columns 1099 / 5 = 219, so neither gradient wraps around
        // in its byte and puts a hard edge into the picture.
        var pixels = Enumerable.Range(0, width * height)
            .SelectMany(i => new[] { (byte)(i / width / 4), (byte)(i % width / 5), (byte)90, (byte)255 }).ToArray();
        var packed = new Picture(width, height, pixels) { IsLossy = true }.ToBytes();

        Assert.InRange(Picture.FromBytes(packed).Pixels.Zip(pixels, (read, written) => Math.Abs(read - written)).Max(), 0, 6);
        Assert.Throws<InvalidDataException>(() => Picture.FromBytes(packed[..(packed.Length / 2)]));
        Assert.Throws<InvalidDataException>(() => Picture.FromBytes(packed[..^40]));
    }

    [Fact]
    public void Assets_are_found_by_name_also_without_their_last_extension()
    {
        Write();
        using var bundle = new Bundle(path);
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], Picture.FromBytes(bundle.Read("Images/a.png")).Pixels);
        Assert.Equal("song.txt", bundle.Find("song")!.Name);
        Assert.Same(bundle.Find("Images/a.png"), bundle.Find("Images/a"));
        // The folder may be left out too. Same asks for the very same entry, not just an equal
        // one.
        Assert.Same(bundle.Find("Images/a.png"), bundle.Find("a"));
        Assert.Equal([42], bundle.Read("long/" + new string('ü', 200)));
        Assert.Null(bundle.Find("nothing"));
    }

    [Fact]
    public async Task Threads_read_side_by_side_from_the_first_moment_on()
    {
        Bundle.Write(path, [new("large", AssetType.Data, new byte[10000])]);
        using var start = new Barrier(2);
        for (var i = 0; i < 300; i++)
        {
            // A new bundle in each round makes both reads its first. The barrier is ready again
            // once both threads have passed it.
            using var bundle = new Bundle(path);
            var other = Task.Run(Read);
            // Read must run here before the await: the other thread waits at the barrier for this
            // one and would never finish otherwise.
            Assert.Equal(Read(), await other);

            byte[] Read()
            {
                start.SignalAndWait();
                return bundle.Read("large");
            }
        }
    }

    [Fact]
    public void A_bundle_can_be_replaced_while_it_is_open()
    {
        Write();
        using var old = new Bundle(path);
        Bundle.Write(path, [new("other", AssetType.Data, [1])]);
        using var next = new Bundle(path);
        // What was opened before the replacement goes on reading the old content, and what is
        // opened after it sees just the new.
        Assert.Equal("#BPM 150"u8.ToArray(), old.Read("song.txt"));
        Assert.Null(next.Find("song.txt"));
    }

    [Fact]
    public void Damage_anywhere_names_the_file_and_never_ends_in_wrong_bytes()
    {
        Write();
        var whole = File.ReadAllBytes(path);
        foreach (var length in new[] { 0, 3, 9, 40, whole.Length - 1 })
        {
            File.WriteAllBytes(path, whole[..length]);
            Assert.Contains(path, Assert.Throws<DamagedFileException>(ReadAll).Message);
        }
        for (var place = 0; place < whole.Length; place++)
        {
            var damaged = whole.ToArray();
            damaged[place] ^= 0x40;
            File.WriteAllBytes(path, damaged);
            try
            {
                ReadAll();
                // This throws another type than the catch below takes, so unnoticed damage does
                // fail the test.
                Assert.Fail($"The damage at {place} went unnoticed");
            }
            catch (DamagedFileException e)
            {
                Assert.Contains(path, e.Message);
            }
        }
    }

    void ReadAll()
    {
        using var bundle = new Bundle(path);
        foreach (var name in new[] { "Images/a.png", "song.txt", "long/" + new string('ü', 200) })
        {
            // A damaged name may show up as a mere miss, so a miss is raised as the same exception
            // as other damage.
            var entry = bundle.Find(name) ?? throw new DamagedFileException($"{path}: lost '{name}'");
            Assert.NotEmpty(bundle.Read(entry));
        }
    }
}
