layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec3 aColour;
layout(location = 3) in float aFinish;
layout(location = 4) in float aShade;
uniform mat4 uView, uModel;                  // world to clip space, model to world
uniform vec3 uTint;
out vec3 vPlace, vNormal, vColour;
out float vFinish, vShade;
void main() {
    vec4 place = uModel * vec4(aPlace, 1.0);
    vPlace = place.xyz;
    vNormal = mat3(uModel) * aNormal;
    vColour = aColour * aColour * uTint * uTint;
    vFinish = aFinish;
    vShade = aShade;
    gl_Position = uView * place;
}
