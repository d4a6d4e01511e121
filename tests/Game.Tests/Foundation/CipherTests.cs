/*
 * Holds the ciphers and the checksum to known outputs, then checks that they read back what they
 * wrote. The fixed outputs are needed because a round trip also passes when both directions change
 * in the same way. The last two tests settle what a missing key and unreadable text lead to.
 */
using System.Text;

namespace LanternTiles.Tests;

public class CipherTests
{
    [Fact]
    public void Ciphers_give_the_published_results()
    {
        Assert.Equal("BBF316E8D940AF0AD3", RC4.Encrypt("Plaintext", "Key", RC4.EncoderMode.HexEncoder));
        Assert.Equal("LWhxoJGHanoxB+sYEaPQ4g==", AES.Encrypt("free pairs", "lantern"));
        Assert.Equal("f29LLQkDyZWdcnaI+qlcOQ==", DES.Encrypt("free pairs", "lantern"));
        Assert.Equal(0xCBF43926, CRC32.GetCRC32Str("123456789"));
        Assert.Equal(0u, CRC32.GetCRC32Str(""));
        // The character outside ASCII counts as a question mark, so these two different strings
        // share a checksum.
        Assert.Equal(CRC32.GetCRC32Str("a?"), CRC32.GetCRC32Str("aä"));
    }

    [Fact]
    public void What_is_encrypted_can_be_read()
    {
        const string text = "灯笼 lantern";
        Assert.Equal(text, RC4.Decrypt(RC4.Encrypt(text)));
        Assert.Equal(text, RC4.Decrypt(RC4.Encrypt(text, "k", RC4.EncoderMode.HexEncoder), "k", RC4.EncoderMode.HexEncoder));
        Assert.Equal(text, AES.Decrypt(AES.Encrypt(text, "k"), "k"));
        Assert.Equal(text, DES.Decrypt(DES.Encrypt(text, "k"), "k"));
        Assert.Equal(text, AES.Decrypt(AES.Encrypt(text, "钥匙"), "钥匙"));
        Assert.Equal(text, DES.Decrypt(DES.Encrypt(text, "Schlüssel"), "Schlüssel"));
    }

    [Fact]
    public void Without_a_key_the_setting_is_used()
    {
        Assert.Equal("vormaquelint", RC4.Key);
        Assert.Equal(RC4.Encrypt("tile", RC4.Key), RC4.Encrypt("tile", ""));
        // The overload for bytes doesn't fall back to the setting: a null key gives a null result.
        Assert.Null(RC4.Encrypt(Encoding.UTF8.GetBytes("tile"), null));
    }

    [Fact]
    public void Unreadable_text_is_a_failure()
    {
        // The hex encoder writes upper case; these lower-case digits are refused with an
        // exception.
        Assert.Throws<FormatException>(() => RC4.Decrypt("0aff", "k", RC4.EncoderMode.HexEncoder));
        Assert.Throws<FormatException>(() => RC4.Decrypt("???", "k"));
    }
}
