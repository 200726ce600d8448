layout(location = 0) in vec3 aPlace;
layout(location = 2) in vec3 aColour;
layout(location = 3) in float aCover;
layout(location = 4) in float aStrength;
uniform mat4 uView;
out vec4 vPaint;
out float vCover;
void main() {
    float mist = exp(-length(aPlace - uCamera) * uFogShape.x * 0.5);
    vPaint = vec4(aColour * aColour, aStrength * mist);
    vCover = aCover;
    gl_Position = uView * vec4(aPlace, 1.0);
}
