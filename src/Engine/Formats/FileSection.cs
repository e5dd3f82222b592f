using System.IO.Hashing;
using Microsoft.Win32.SafeHandles;

namespace Lanelight.Engine.Formats;

/// <summary>Bytes that are read when they are needed: a stretch of a file, which stays open as long as it is known, or of memory.</summary>
public sealed class FileSection
{
    readonly SafeFileHandle? file;
    readonly byte[] memory = [];
    readonly long start;

    FileSection(SafeFileHandle? file, byte[] memory, long start, int length) =>
        (this.file, this.memory, this.start, Length) = (file, memory, start, length);

    internal FileSection(SafeFileHandle file, long start, int length) : this(file, [], start, length) { }

    public int Length { get; }

    public static implicit operator FileSection(byte[] data) => new(null, data, 0, data.Length);

    public FileSection Part(long from, int length) => from >= 0 && length >= 0 && from + length <= Length
        ? new(file, memory, start + from, length)
        : throw new InvalidDataException($"There are no {length} bytes at {from} of {Length}");

    /// <summary>Opens a stream on the section. Any number may be open at once, each on a thread of its own.</summary>
    public Stream Open() => file == null ? new MemoryStream(memory, (int)start, Length, writable: false) : new Reader(this);

    public byte[] ToArray()
    {
        var data = new byte[Length];
        using var reader = Open();
        reader.ReadExactly(data);
        return data;
    }

    internal ulong Checksum()
    {
        var hash = new XxHash3();
        using var reader = Open();
        // The stream's own way borrows a large buffer, which the pool then keeps for each thread.
        Span<byte> part = stackalloc byte[8 << 10];
        while (reader.Read(part) is > 0 and var got)
            hash.Append(part[..got]);
        return hash.GetCurrentHashAsUInt64();
    }

    sealed class Reader(FileSection section) : Stream
    {
        public override bool CanRead => true;

        public override bool CanSeek => true;

        public override bool CanWrite => false;

        public override long Length => section.Length;

        public override long Position { get; set; }

        public override int Read(Span<byte> buffer)
        {
            var wanted = (int)Math.Clamp(Length - Position, 0, buffer.Length);
            var got = RandomAccess.Read(section.file!, buffer[..wanted], section.start + Position);
            Position += got;
            return got;
        }

        public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

        public override long Seek(long offset, SeekOrigin origin) => Position = offset + origin switch
        {
            SeekOrigin.Current => Position,
            SeekOrigin.End => Length,
            _ => 0,
        };

        public override void Flush() { }

        public override void SetLength(long value) => throw new NotSupportedException();

        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    }
}
