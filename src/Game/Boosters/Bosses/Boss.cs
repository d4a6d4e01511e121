namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>A boss: his strength, and how far he is on the way to his next trick.</summary>
    public class Boss(BossConfigUnit config)
    {
        /// <summary>Turns of each stage: first the rest after a trick, then those in which he gathers strength.</summary>
        private readonly int[] skillRounds = [config.witchSkillCD, .. config.skillRound];

        public int totalHP => config.witchHp;
        public int hp { get; private set; } = config.witchHp;
        public bool isDead => hp <= 0;

        /// <summary>The stage, and its turns that are left.</summary>
        public int skillRoundIndex { get; private set; }
        public int currentSkillCD { get; private set; }

        public bool IsSkillPrepared => skillRoundIndex >= skillRounds.Length && currentSkillCD <= 0;

        /// <summary>A blow has made him forget what he had gathered. He notices at his next turn.</summary>
        public bool isBreakSkill { get; private set; }

        public void Hurt(int damage) => hp = Math.Max(hp - damage, 0);

        public void breakSkill() => isBreakSkill = true;
        public void recoverSkill() => isBreakSkill = false;

        /// <summary>The next turn begins to gather.</summary>
        public void resetSkillCD() => skillRoundIndex = currentSkillCD = 0;

        /// <summary>One turn. Stages without turns are passed through.</summary>
        public void countdown()
        {
            if (skillRoundIndex >= skillRounds.Length)
                return;
            while (currentSkillCD <= 0)
            {
                if (++skillRoundIndex == skillRounds.Length)
                    return;
                currentSkillCD = skillRounds[skillRoundIndex];
            }
            currentSkillCD--;
        }

        /// <summary>Rests; the turn of the trick counts.</summary>
        public void useSkill()
        {
            skillRoundIndex = 0;
            currentSkillCD = skillRounds[0];
            countdown();
        }
    }
}
