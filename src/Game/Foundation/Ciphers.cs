/*
 * Turns texts into Base64 or hexadecimal cipher text and back, and computes CRC-32 checksums. RC4
 * is worked out here byte by byte, while AES and DES only pick an algorithm and a key length and
 * leave the rest to BlockCipher, which disposes of the cipher object. RC4 takes a key at its full
 * length; the block ciphers first fit theirs through Util.correctEncryptPassword. The Util methods
 * at the end are shortcuts for encrypting and for the checksum.
 */
using System.Security.Cryptography;
using System.Text;

namespace LanternTiles;

// Text ciphers for the scripts. Nothing that the game stores or sends passes through them.

public static class RC4
{
    public enum EncoderMode
    {
        Base64Encoder,
        HexEncoder,
    }

    private const int StateLength = 256;

    /// <summary>Used when the caller gives no key: the setting "LanternTiles.CipherKey" of the program's runtime configuration.</summary>
    public static string Key => AppContext.GetData("LanternTiles.CipherKey") as string ?? "";

    public static string Encrypt(string? data, string? key = null, EncoderMode mode = EncoderMode.Base64Encoder)
    {
        // Empty text returns before a key is looked up, so a missing key throws only when there is
        // something to encrypt.
        if (string.IsNullOrEmpty(data))
            return "";

        var bytes = Encrypt(Encoding.UTF8.GetBytes(data), KeyBytes(key))!;
        return mode == EncoderMode.HexEncoder ? ByteToHex(bytes)! : Convert.ToBase64String(bytes);
    }

    public static string Decrypt(string? data, string? key = null, EncoderMode mode = EncoderMode.Base64Encoder)
    {
        if (string.IsNullOrEmpty(data))
            return "";

        // The mode must be the one used for encrypting. Text that doesn't fit it ends in a
        // FormatException from either branch.
        var bytes = mode == EncoderMode.HexEncoder
            ? HexToByte(data) ?? throw new FormatException("The text is no upper-case hexadecimal.")
            : Convert.FromBase64String(data);
        return Encoding.UTF8.GetString(Decrypt(bytes, KeyBytes(key))!);
    }

    /// <summary>
    /// XOR with the same key stream undoes itself, so decrypting is encrypting again.
    /// </summary>
    public static byte[]? Decrypt(byte[]? data, byte[]? key) => Encrypt(data, key);

    /// <summary>
    /// Gives null without data or without a key, but an empty array for empty data. The state is
    /// built anew on each call, so the stream restarts and the input stays unchanged.
    /// </summary>
    public static byte[]? Encrypt(byte[]? data, byte[]? key)
    {
        if (data is null || key is null || key.Length == 0)
            return null;

        var state = GetKey(key, StateLength);
        var result = new byte[data.Length];
        int i = 0, j = 0;
        for (var n = 0; n < data.Length; n++)
        {
            i = (i + 1) % StateLength;
            j = (j + state[i]) % StateLength;
            CollectHelper.Swap(state, i, j);
            // Two state bytes can add up to 510, hence the modulo. The swap must come first, as
            // both directions depend on the same order.
            result[n] = (byte)(data[n] ^ state[(state[i] + state[j]) % StateLength]);
        }
        return result;
    }

    /// <summary>
    /// Starts from 0, 1, 2 and so on and only swaps, so with a length of 256 each byte value stays
    /// in the state exactly once. A short key repeats: with 3 bytes, step 4 uses pass[1]. An empty
    /// one would divide by zero.
    /// </summary>
    public static byte[] GetKey(byte[] pass, int kLen)
    {
        var state = new byte[kLen];
        for (var i = 0; i < kLen; i++)
            state[i] = (byte)i;

        var j = 0;
        for (var i = 0; i < kLen; i++)
        {
            j = (j + state[i] + pass[i % pass.Length]) % kLen;
            CollectHelper.Swap(state, i, j);
        }
        return state;
    }

    public static string? ByteToHex(byte[]? bytes) => bytes is null or [] ? null : Convert.ToHexString(bytes);

    /// <summary>
    /// Returns null instead of throwing for empty, odd-length or lower-case text: "0AFF" gives 10
    /// and 255, "0aff" gives null.
    /// </summary>
    public static byte[]? HexToByte(string? text)
    {
        var isHex = !string.IsNullOrEmpty(text) && text.Length % 2 == 0 && text.All(char.IsAsciiHexDigitUpper);
        return isHex ? Convert.FromHexString(text!) : null;
    }

    /// <summary>
    /// Null and empty both fall back to the configured key. Throwing when that is empty too keeps
    /// the byte methods from returning null to the text methods, which don't check for it.
    /// </summary>
    private static byte[] KeyBytes(string? key)
    {
        key = string.IsNullOrEmpty(key) ? Key : key;
        return key != "" ? Encoding.UTF8.GetBytes(key) : throw new InvalidOperationException("There is no cipher key.");
    }
}

public static class AES
{
    /// <summary>
    /// In bytes; 32 selects AES with a 256-bit key.
    /// </summary>
    private const int keyLength = 32;

    public static string Encrypt(string text, string key) => BlockCipher.Encrypt(Aes.Create(), text, key, keyLength);

    public static string Decrypt(string text, string key) => BlockCipher.Decrypt(Aes.Create(), text, key, keyLength);
}

public static class DES
{
    private const int keyLength = 8;

    public static string Encrypt(string text, string key) =>
        BlockCipher.Encrypt(System.Security.Cryptography.DES.Create(), text, key, keyLength);

    public static string Decrypt(string text, string key) =>
        BlockCipher.Decrypt(System.Security.Cryptography.DES.Create(), text, key, keyLength);
}

/// <summary>Texts through a block cipher in ECB mode with PKCS#7 padding, as Base64.</summary>
internal static class BlockCipher
{
    public static string Encrypt(SymmetricAlgorithm cipher, string text, string key, int keyLength)
    {
        using (cipher)
        {
            cipher.Key = FitKey(key, keyLength);
            // Padding adds at least one byte, so 16 bytes of text become 32 under AES.
            return Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(text), PaddingMode.PKCS7));
        }
    }

    public static string Decrypt(SymmetricAlgorithm cipher, string text, string key, int keyLength)
    {
        using (cipher)
        {
            cipher.Key = FitKey(key, keyLength);
            return Encoding.UTF8.GetString(cipher.DecryptEcb(Convert.FromBase64String(text), PaddingMode.PKCS7));
        }
    }

    /// <summary>Letters beyond ASCII have several bytes, of which the cipher takes as many as it can.</summary>
    private static byte[] FitKey(string key, int length) => Encoding.UTF8.GetBytes(Util.correctEncryptPassword(key, length))[..length];
}

public static class CRC32
{
    private static readonly uint[] Crc32Table = [.. Enumerable.Range(0, 256).Select(TableEntry)];

    /// <summary>The checksum of a text's ASCII bytes; any other character counts as "?".</summary>
    public static ulong GetCRC32Str(string text)
    {
        var crc = uint.MaxValue;
        // The low byte of the running value, mixed with the next text byte, picks the table entry.
        // Empty text leaves the start value, which the final inversion turns into 0.
        foreach (var b in Encoding.ASCII.GetBytes(text))
            crc = Crc32Table[(byte)(crc ^ b)] ^ (crc >> 8);
        return crc ^ uint.MaxValue;
    }

    private static uint TableEntry(int index)
    {
        var entry = (uint)index;
        // Takes one bit per round, lowest first. Index 128 shifts down to 1 in seven rounds, and
        // the eighth yields 0xEDB88320.
        for (var bit = 0; bit < 8; bit++)
            entry = (entry & 1) == 1 ? (entry >> 1) ^ 0xEDB88320 : entry >> 1;
        return entry;
    }
}

public static partial class Util
{
    public static string encryptAES(string data, string password) => AES.Encrypt(data, password);
    public static string encryptDES(string data, string password) => DES.Encrypt(data, password);
    /// <summary>
    /// Gives Base64; an empty password means the configured key here, unlike in the two methods
    /// above.
    /// </summary>
    public static string encryptRC4(string data, string password) => RC4.Encrypt(data, password);
    public static ulong crc32(string text) => CRC32.GetCRC32Str(text);

    /// <summary>The password with exactly <paramref name="length"/> characters: cut, or filled up with "0".</summary>
    public static string correctEncryptPassword(string password, int length) => password.PadRight(length, '0')[..length];
}
