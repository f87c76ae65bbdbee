using System.Text;
using Engine.Assets;

namespace Game.Tests.Framework;

public sealed class StoredTextTests
{
    [Fact]
    public void Compressed_texts_of_all_shapes_come_back()
    {
        var dice = new Dice(1);

        for (var round = 0; round < 200; round++)
        {
            var letters = "a가{\":1,}xyz"[..dice.Range(1, 11)];
            var block = string.Concat(Enumerable.Range(0, dice.Range(1, 9000)).Select(_ => letters[dice.Range(0, letters.Length)]));
            var text = block + block[..dice.Range(0, block.Length)];

            Assert.Equal(text, NetFunction.Decompress(NetFunction.Compress(text)));
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("꺼진 등불")]
    public void A_zipped_text_is_a_whole_archive_even_without_a_letter(string text)
    {
        var packed = Convert.FromBase64String(ZipHelper.Zip(text));

        Assert.Equal(Encoding.UTF8.GetByteCount(text), BitConverter.ToInt32(packed, packed.Length - sizeof(int)));
        Assert.Equal(text, ZipHelper.Unzip(ZipHelper.Zip(text)));
    }

    [Fact]
    public void What_could_not_be_read_back_is_not_written()
    {
        var largest = new string('x', NetFunction.MAX_PACKET_SIZE);
        var packed = NetFunction.Compress(largest);

        Assert.Equal(largest.Length, NetFunction.Decompress(packed).Length);
        Assert.Equal("", NetFunction.Compress(largest + "x"));
        Assert.Equal("", NetFunction.Decompress(Convert.ToBase64String([.. Convert.FromBase64String(packed), 0, 1])));
    }

    [Theory]
    [InlineData("0061E0FF00", 265)]
    [InlineData("2000", 0)]
    [InlineData("0361", null)]
    [InlineData("0061E0", null)]
    [InlineData("", null)]
    public void Streams_made_by_hand_are_read_or_refused(string hex, int? letters)
    {
        var text = Convert.ToBase64String(Convert.FromHexString(hex));

        if (letters is { } count)
            Assert.Equal(new string('a', count), NetFunction.Decompress(text));
        else
            Assert.Throws<InvalidDataException>(() => NetFunction.Decompress(text));
    }

    [Theory]
    [InlineData("a,'b,c',d", "a|b,c|d")]
    [InlineData("x,'say ''hi''',y", "x|say 'hi'|y")]
    [InlineData("a,b,", "a|b|")]
    [InlineData(" 'b' ,' b '", "'b'|b")]
    public void Csv_fields_lose_their_quotes_before_their_blanks(string line, string fields)
    {
        using var file = CSVProcessor.ReadFile(new TextAsset("", line.Replace('\'', '"')))!;

        Assert.Equal(
            fields.Replace('\'', '"').Split('|'), Enumerable.Range(0, file.FieldCount).Select(field => file.GetFieldText(0, field)));
    }

    [Fact]
    public void Csv_ends_at_an_empty_line_and_is_written_as_wide_as_its_header()
    {
        using var folder = new DataFolder();
        using var file = CSVProcessor.ReadFile(new TextAsset("", "id,name,id\r\n1,\"a,b\"\r\n\r\n3,4"))!;
        var path = folder.PathOf("rows.csv");

        Assert.True(CSVProcessor.WriteFile(path, file, overwrite: false));
        Assert.False(CSVProcessor.WriteFile(path, file, overwrite: false));
        Assert.Equal("id,name,id\n1,\"a,b\",\n", File.ReadAllText(path));
        Assert.Equal(2, CSVProcessor.ReadFile(path)!.GetCategoryIndex("id"));
    }

    [Theory]
    [InlineData("EAB080", true)]
    [InlineData("EDA080", true)]
    [InlineData("C080", false)]
    [InlineData("F4908080", false)]
    [InlineData("41EAB0", false)]
    public void Utf8_is_recognised(string hex, bool valid) =>
        Assert.Equal(valid, CSVProcessor.IsUtf8(new MemoryStream(Convert.FromHexString(hex))));

    [Fact]
    public void Shipped_keys_fit_their_ciphers()
    {
        Assert.Equal("가 text", NetFunction.Decryption(NetFunction.Encryption("가 text")));
        Assert.Equal("가 text", AES128Encryption.Decrypt(AES128Encryption.Encrypt("가 text")));
    }
}
