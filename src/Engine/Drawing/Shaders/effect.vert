layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec4 aPaint;
layout(location = 2) in float aCover;
uniform mat4 uView;
out vec3 vPlace;
out vec4 vPaint;
out float vCover;
void main() {
    vPlace = aPlace;
    vPaint = vec4(aPaint.rgb * aPaint.rgb, aPaint.a);
    vCover = aCover;
    gl_Position = uView * vec4(aPlace, 1.0);
}
