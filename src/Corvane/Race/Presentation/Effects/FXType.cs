namespace Corvane.Race.Presentation;

/// <summary>The short effects that things on the road share.</summary>
public enum FXType
{
    None,
    ObstacleBombCollision,
    ObstacleChimneyCollision,
    ObstacleCoinCollision,
    ObstacleCollision,
    ObstacleColumnCollision,
    ObstaclePincerbotGrimbotBlastCollision,
    ObstaclePincerbotCollision,
    ObstacleDiceCollision,
    ObstacleRumbletCollision,
    ObstacleRumbletSpawn,
    ObstacleIceshardCollision,
    ObstacleRockCrystalCollision,
    ObstacleRockMVCollision,
    ObstacleSawblockCollision,
    ObstacleShippingContainerACollision,
    ObstacleShippingContainerECollision,
    ObstacleSpawn,
    ObstacleTableCollision,
    ObstacleTotemCollision,
    ObstacleTyreCollision,
}
