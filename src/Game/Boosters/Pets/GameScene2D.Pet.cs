using System.Globalization;
using System.Numerics;

namespace LanternTiles;

// The pet that the player takes along: each star makes it stronger, until it can help. The scripts keep its strength.
public partial class GameScene2D
{
    private const string PetBundle = "petcommon", PetPrefabs = "Assets/Update/Game/Pet/Common/Prefabs/";

    /// <summary>The pet's button, with its script.</summary>
    public LuaBehaviour? petSkillButton;

    /// <summary>A star was reached since the player was told what stars do.</summary>
    public bool isNeedPetFirstStarGuide;
    private Node? energyPrivilegeView;

    /// <summary>The pet taken along, if any.</summary>
    private static PetInfo? petInfo =>
        game.preGame.petInfoStr != "" && Json.Read<PetInfo>(game.preGame.petInfoStr) is { petId: > 0 } pet ? pet : null;

    /// <summary>What the pet can do; testers may have it do something else.</summary>
    private int getSkillId()
    {
        if (petInfo is not { } pet)
            return 0;
        return SecretDoor.isActivityTest && inputSkillID.Text != "" ? Util.parseInt(inputSkillID.Text) : pet.skillId;
    }

    /// <summary>Pets help in the newest level and in activities.</summary>
    private bool isPetLevel => levelInfo.LevelType switch
    {
        LevelType.Normal => isNewestLevel,
        LevelType.Adventure => false,
        _ => true,
    };

    private bool isPetSkillUse() => isPetLevel && petInfo is not null;

    private bool isPetStrong => !hasBoss && isPetSkillUse() && game.player.isPetEnergyFull;

    /// <summary>It is strong enough, and finds something to do on the board as it stands.</summary>
    public bool canPetHelp => isPetStrong && petSkills.FindsTarget(getSkillId());

    public bool isPetAimed => PetSkills.IsNeedPointer((PetSkills.SkillID)getSkillId());

    public PetLessons petLessons => field ??= new(this);

    /// <summary>The pet can be explained now.</summary>
    public bool canGuidePet => !hasBoss && !isGameOver && levelInfo.LevelType == LevelType.Normal && petSkillButton is not null && isPetSkillUse();

    /// <summary>Adds the pet's button. To be called for each map of a level; the later ones have it already.</summary>
    private void addPetButton()
    {
        if (petInfo is null || !isPetLevel || petSkillButton is not null)
            return;
        petPanel.MakeRoom();
        petSkillButton = Util.showView(PetPrefabs + "btnPet.prefab", PetBundle, petPanel.btnPet)?.Get<LuaBehaviour>();
        petSkillButton?.setLuaCallBack("setSkillCb", () =>
        {
            if (isTouchLock() || isGameOver || hasBoss)
                return;
            petSkills.Begin(getSkillId());
            game.guide.dealClickUI(((int)GuideMap.GAME_VIEW.BTN_PET_SKILL).ToString(), GuideView, guideRoot);
            petSkills.KeepAimInSight();
        });
        petSkillButton?.doLuaFunction("updateView", Json.Write(new EVTPetSkill
        {
            canUse = !hasBoss, petInfoStr = game.preGame.petInfoStr, levelType = levelInfo.LevelType, levelId = levelInfo.getLevelId(),
        }));
    }

    /// <summary>A new star makes it stronger: a light flies to it.</summary>
    public void setPetEnergy()
    {
        if (!isPetSkillUse() || hasBoss)
            return;
        var (stars, oldStars) = (score.getStar(), score.getOldStar());
        score.setOldStar(stars);
        if (stars <= oldStars || game.player.isPetEnergyFull || petSkillButton is not { } pet)
            return;
        isNeedPetFirstStarGuide = true;
        pet.doLuaFunction("addPetEnergy", Json.Write(new EVTPetSkill { starNum = stars - oldStars, skipUpdate = true, levelType = levelInfo.LevelType }));
        flyToPet(score.getStarNode(stars - 1).WorldPosition);
    }

    /// <summary>The stars of the bonus strengthen the pet: a light flies to it.</summary>
    public void setPetEnergyForQuickDispose()
    {
        var (stars, oldStars) = (score.getStar(), score.getOldStar());
        if (petSkillButton is null || !isPetSkillUse() || hasBoss || game.player.isPetEnergyFull || stars <= oldStars)
            return;
        isNeedPetFirstStarGuide = true;
        score.setOldStar(stars);
        petSkillButton.doLuaFunction("addCurrentNormalEnergyByStars", $$"""{"star":{{stars - oldStars}},"levelType":{{(int)levelInfo.LevelType}}}""");
        flyToPet(score.getStarNode(stars - 1).WorldPosition);
    }

    public bool addPetEnergy(int energy) => !game.player.isPetEnergyFull && tellPet("addNumEnergy", "addEnergy", energy);

    /// <summary>Calls a function of the pet's script. False without a pet.</summary>
    public bool tellPet(string function, string key, int value)
    {
        if (!isPetSkillUse() || hasBoss || petSkillButton is not { } pet)
            return false;
        pet.doLuaFunction(function, $$"""{"{{key}}": {{value}}}""");
        return true;
    }

    private void flyToPet(Vector2 from)
    {
        var to = petSkillButton!.Node.WorldPosition;
        var path = Util.CreateShootPath(from, to, -10);
        Play(new Sequence()
            .AppendInterval(0.3f)
            .Append(flyLight(from, to, light => light.MoveAlong(path, 1.5f, inWorld: true)))
            .AppendCallback(() => petSkillButton.doLuaFunction("updateProgress", "")));
    }

    // --- At the start of a level

    /// <summary>It runs across the board with the gifts for wins in a row.</summary>
    private void playPetAnim()
    {
        startBottomAnim();
        if (petInfo is null || Util.showView(Game.loadAssetS<Template>("Assets/Update/Game/Common/Prefabs/PetDisplayer.prefab", "common"), true, guideRoot) is not { } runner)
            return;
        var half = guideRoot.Size / 2;
        var time = float.Parse(Json.Read<PetStreakConfig>(game.petStreakConfigStr).RunT, CultureInfo.InvariantCulture);
        runner.Get<LuaBehaviour>()!.setLuaCallBack("setInteractCb", () =>
        {
            runner.Get<LuaBehaviour>()!.Play(new Sequence().AppendInterval(0.1f).Append(runner.MoveXTo(half.X + 480, time).With(Ease.Linear)));
            runner.Destroy(2.1f);
        });
        runner.Get<LuaBehaviour>()!.doLuaFunction("gameStreakPlay", Json.Write(new EVTPetRun()));
        runner.Position = new Vector2(half.X + 80, 300 - half.Y);
        runner.Get<LuaBehaviour>()!.Play(runner.MoveXTo(half.X - 150, 0.3f).With(Ease.Linear));
    }

    /// <summary>Who has the road pass is told that the pet is full of strength.</summary>
    private void tryDoPetEnergyPrivilegeAnim(Action finishCB)
    {
        const float time = 3.5f;
        if (!game.player.hasRoadPrivilege || !isPetSkillUse() || hasBoss || petSkillButton is not { } pet)
        {
            finishCB();
            return;
        }
        energyPrivilegeView = Util.showView(PetPrefabs + "petEnergyTips.prefab", PetBundle);
        After(time, () =>
        {
            if (energyPrivilegeView is { } tip)
                Play(new Sequence().Append(tip.MoveInWorldTo(pet.Node.WorldPosition, 0.2f)).Join(tip.ScaleTo(0, 0.2f)));
            finishCB();
        });
    }

    private void destroyEnergyPrivilegeView()
    {
        energyPrivilegeView?.Destroy();
        energyPrivilegeView = null;
    }

    /// <summary>On a lost board the pet offers to help.</summary>
    private void showPetSkillUseView(Action useCb, Action cancelCb)
    {
        if (Util.showView(PetPrefabs + "failChooseSkill.prefab", PetBundle)?.Get<LuaBehaviour>() is not { } offer)
        {
            cancelCb();
            return;
        }
        offer.setLuaCallBack("setCancelCb", cancelCb);
        offer.setLuaCallBack("setUseSkillCb", useCb);
        offer.doLuaFunction("updateView", Json.Write(new EVTPetSkill { petInfoStr = game.preGame.petInfoStr }));
    }
}
