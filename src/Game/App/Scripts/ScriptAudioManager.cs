/*
 * Passes the scripts' sound switches and play requests straight to the game's AudioManager and
 * keeps no state of its own.
 */
using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptAudioManager
{
    /// <summary>
    /// Fetched anew at each use, so a script's object holds no instance.
    /// </summary>
    private static AudioManager Sound => AudioManager.getInstance();

    [LuaMember("MusicOn")]
    public bool MusicOn { get => Sound.MusicOn; set => Sound.MusicOn = value; }

    [LuaMember("EffectOn")]
    public bool EffectOn { get => Sound.EffectOn; set => Sound.EffectOn = value; }

    [LuaMember("PlayMusic")]
    public static void PlayMusic(string path, bool force = false, string? abName = null) => Sound.PlayMusic(path, force, abName);

    [LuaMember("PlayEffect")]
    public static void PlayEffect(string path, float delay = 0) => Sound.PlayEffect(path, delay);
}
